// Lets a test go on as if the program had just been started.
#pragma once
#include <cxxabi.h>
#include <doctest/doctest.h>
#include <elf.h>
#include <link.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/AtReset.h"

namespace quillow {

// A number or flag of the game that stands in no object. Larger ones than an `int` could as well be pointers.
struct GlobalNumber {
    std::string name;
    char* place;
    std::string atStart;
};

// Read from the program's own table of names. Sanitizers make most of them too large to be found.
inline std::vector<GlobalNumber> FindGlobalNumbers()
{
    std::ifstream file("/proc/self/exe", std::ios::binary);
    const auto read = [&](auto entry, size_t from, size_t bytes) {
        std::vector<decltype(entry)> entries(bytes / sizeof entry);
        file.seekg(std::streamoff(from));
        file.read(reinterpret_cast<char*>(entries.data()), std::streamsize(bytes));
        return entries;
    };
    const ElfW(Ehdr) header = read(ElfW(Ehdr){}, 0, sizeof header)[0];
    const auto sections = read(ElfW(Shdr){}, header.e_shoff, header.e_shnum * sizeof(ElfW(Shdr)));
    uintptr_t begin = 0;
    const auto takeBegin = [](dl_phdr_info* program, size_t, void* to) {
        *static_cast<uintptr_t*>(to) = program->dlpi_addr;
        return 1;  // It comes before its libraries.
    };
    dl_iterate_phdr(takeBegin, &begin);
    std::vector<GlobalNumber> numbers;
    for (const ElfW(Shdr) & table : sections) {
        if (table.sh_type != SHT_SYMTAB) continue;
        const ElfW(Shdr)& texts = sections[table.sh_link];
        const std::vector<char> names = read(char{}, texts.sh_offset, texts.sh_size);
        for (const ElfW(Sym) & symbol : read(ElfW(Sym){}, table.sh_offset, table.sh_size)) {
            const char* name = &names[symbol.st_name];
            const bool isVariable = ELF64_ST_TYPE(symbol.st_info) == STT_OBJECT && symbol.st_shndx < sections.size() &&
                                    (sections[symbol.st_shndx].sh_flags & SHF_WRITE);
            if (!isVariable || symbol.st_size > sizeof(int) || !std::string_view(name).starts_with("_ZN7quillow"))
                continue;
            char* place = reinterpret_cast<char*>(begin + symbol.st_value);
            const std::string wholeName(name, std::strcspn(name, "."));  // The optimiser numbers parts: "isFinished.0".
            numbers.push_back({wholeName, place, {place, symbol.st_size}});
        }
    }
    return numbers;
}

// Fails for each number that outlives the program, and takes it back.
inline void StartAnew()
{
    // They only tell things apart, say how the program was built, or are set before they are read.
    static constexpr const char* free[] = {"::lastId",       "::lastInstanceId", "::lastKey",      "::lastNumber",
                                           "::lastVersion",  "::contextNumber",  "::version",      "::isDeploy",
                                           "::leastPrinted", "QuietLog::count",  "::mainThreadId", "::amount",
                                           "::areFontsRead"};
    static const std::vector<GlobalNumber> numbers = FindGlobalNumbers();
    ResetAll();
    for (const GlobalNumber& number : numbers) {
        if (std::memcmp(number.place, number.atStart.data(), number.atStart.size()) == 0) continue;
        const std::unique_ptr<char, void (*)(void*)> text(
            abi::__cxa_demangle(number.name.c_str(), nullptr, nullptr, nullptr), std::free);
        const std::string_view name = text.get();
        if (std::ranges::any_of(free, [&](const char* end) { return name.ends_with(end); })) continue;
        std::memcpy(number.place, number.atStart.data(), number.atStart.size());
        FAIL_CHECK(name, " outlives the program: say beside it how it begins anew (engine/data/AtReset.h)");
    }
}

}  // namespace quillow
