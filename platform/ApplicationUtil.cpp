/*
 * Turns the configured store into the two texts it goes by and compares the device's platform name
 * with a given one. The table follows the order of StoreType, so a new store needs its row at the
 * same place.
 */
#include "platform/ApplicationUtil.h"

#include "engine/device/Device.h"

namespace quillow {
namespace {

struct StoreTexts {
    const char *label, *abbr;
};
constexpr StoreTexts storeTexts[] = {{"none", "none"},
                                     {"ios", "ap"},
                                     {"android", "go"},
                                     {"amazon", "am"},
                                     {"macosx", "ma"},
                                     {"windows", "ms"},
                                     {"windowsstandalone", "windowsstandalone"}};

const StoreTexts& Texts()
{
    // StoreType::GoogleStore is 2 and picks the third row, "android" and "go".
    return storeTexts[int(ConfigurationTable::Get().storeType)];
}

}  // namespace

const char* ApplicationUtil::StoreLabel()
{
    return Texts().label;
}

const char* ApplicationUtil::StoreAbbr()
{
    return Texts().abbr;
}

bool ApplicationUtil::RunsOn(const char* platform)
{
    return Device::Get().facts.platform == platform;
}

}  // namespace quillow
