/*
 * Maps the device's vendor identifier to a group from 0 to below `max`, once by adding up its
 * characters and once through its MD5 digest. `max` must be positive.
 */
#include "foundation/UserBucket.h"

#include <cstdint>
#include <cstdlib>
#include <numeric>

#include "foundation/NativeInterface.h"
#include "foundation/TextExtension.h"

namespace quillow {

int UserBucket::GetUniqueIndex(int max)
{
    const std::string id = NativeInterface::VendorIdentifier();
    return std::accumulate(id.begin(), id.end(), 0) % max;
}

int UserUniqueIndex::GetUniqueIndex(int max)
{
    const std::string digits = Md5(NativeInterface::VendorIdentifier()).substr(0, 8);      // Of the first four bytes,
    const uint32_t number = __builtin_bswap32(uint32_t(std::stoul(digits, nullptr, 16)));  // the lowest first.
    // Widened to 64 bits first, because -2147483648 has no positive counterpart in 32.
    return int(std::abs(int64_t(int32_t(number))) % max);
}

}  // namespace quillow
