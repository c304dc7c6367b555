#include "foundation/Singleton.h"

#include <cxxabi.h>

#include <cstdlib>

namespace quillow {

std::string FullTypeName(const std::type_info& type)
{
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                      std::free);
    return name ? name.get() : type.name();
}

std::string TypeName(const std::type_info& type)
{
    const std::string full = FullTypeName(type);
    return full.substr(full.rfind(':') + 1);
}

}  // namespace quillow
