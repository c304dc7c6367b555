// databuild SET_FOLDER OUT.bytes: makes the binary data set of a folder of level texts.
// It knows nothing of the rules of play, so that a change there leaves the levels as they are; the tests check them.
#include <cstdio>

#include "engine/data/SafeFile.h"
#include "engine/data/WireWriter.h"
#include "level_data/LevelFiles.h"

using namespace quillow;

int main(int count, char** arguments)
{
    if (count != 3) {
        std::fputs("databuild SET_FOLDER OUT.bytes\n", stderr);
        return 2;
    }
    auto root = LevelFiles(arguments[1]).Collect();
    return root && ReplaceFile(arguments[2], WriteWire(*root)) ? 0 : 1;
}
