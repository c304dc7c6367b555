/*
 * Loads the data set named by the postfix at the first request and shares it until Reload puts
 * another in its place. SetPostfix changes just the name: data already loaded stays until Reload.
 */
#include "foundation/Root.h"

#include <fmt/format.h>

#include <chrono>
#include <memory>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/data/WireReader.h"
#include "engine/scene/Resources.h"

namespace quillow {
namespace {

std::shared_ptr<DataRoot> data;
std::string postfix;
const AtReset atReset([] {
    data.reset();
    postfix.clear();
});

std::unique_ptr<DataRoot> LoadBinary()
{
    using Clock = std::chrono::steady_clock;
    const Clock::time_point start = Clock::now();
    const std::string file = Root::FileName(postfix);
    auto loaded = std::make_unique<DataRoot>();
    std::string fault = "is missing";
    if (Resources::Has(file)) fault = ReadWire(Resources::Read(file), *loaded);
    if (!fault.empty()) {
        LogError(file + " " + fault);
        // Half-read data is not handed out. The result is null, and the next Share tries again.
        loaded.reset();
    }
    const std::chrono::duration<float> seconds = Clock::now() - start;
    LogInfo(fmt::format("{}.{} Binary Loading done - {}", DataRoot::typeName, postfix, seconds.count()));
    return loaded;
}

}  // namespace

Event<const std::string&> Root::onSetPostfix;

// The bare pointer does not keep the data alive across a Reload; a holder of Share's result does.
DataRoot* Root::Data()
{
    return Share().get();
}

std::shared_ptr<DataRoot> Root::Share()
{
    if (!data) data = LoadBinary();
    return data;
}

void Root::SetPostfix(const std::string& name)
{
    LogInfo("DataContainer.SetPostfix : " + name);
    postfix = name;
    onSetPostfix.Raise(postfix);
}

const std::string& Root::GetPostfix()
{
    return postfix;
}

void Root::Reload()
{
    data = LoadBinary();
}

std::string Root::FileName(const std::string& setName)
{
    // The set "A" adds ".A" before ".bin.bytes"; an empty name adds no dot.
    return std::string(DataRoot::typeName) + (setName.empty() ? "" : "." + setName) + ".bin.bytes";
}

}  // namespace quillow
