// databuild SET_FOLDER OUT.bytes: makes the binary data set of a folder of level texts.
#include "level_data/DataBuild.h"

#include <cstdio>

int main(int count, char** arguments)
{
    if (count != 3) {
        std::fputs("databuild SET_FOLDER OUT.bytes\n", stderr);
        return 2;
    }
    return quillow::DataBuild::Build(arguments[1], arguments[2]) ? 0 : 1;
}
