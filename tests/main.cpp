#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include <cstdlib>

#ifdef __SANITIZE_ADDRESS__
#define SANITIZED
#elif __has_feature(address_sanitizer)
#define SANITIZED
#endif
#ifdef SANITIZED
// The software OpenGL driver keeps what it allocated.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:<unknown module>\n";
}
#endif

int main(int argumentCount, char** arguments)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    return doctest::Context(argumentCount, arguments).run();
}
