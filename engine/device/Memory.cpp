#include "engine/device/Memory.h"

#include <cstdlib>
#include <future>
#include <vector>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace quillow {
namespace {

#ifdef __GLIBC__
constexpr size_t pieceBytes = 16 << 20, pieceCount = 4, pageBytes = 4096;

void TouchAll()
{
    std::vector<char*> pieces(pieceCount);
    for (char*& piece : pieces) {
        piece = static_cast<char*>(std::malloc(pieceBytes));
        for (size_t i = 0; piece && i < pieceBytes; i += pageBytes) static_cast<volatile char*>(piece)[i] = 0;
    }
    for (char* piece : pieces) std::free(piece);
}
#endif

}  // namespace

void Memory::WarmUp()
{
#ifdef __GLIBC__
    mallopt(M_ARENA_MAX, 1);  // All threads share what was freed, and nothing goes back to the system.
    mallopt(M_MMAP_THRESHOLD, 2 * pieceBytes);
    mallopt(M_TRIM_THRESHOLD, 1 << 30);
    static const std::future<void> touching = std::async(TouchAll);
#endif
}

}  // namespace quillow
