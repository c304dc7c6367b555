// Makes the binary data set of a folder of level texts.
// It knows nothing of the rules of play, so that a change there leaves the levels as they are; the tests check them.
#include "engine/data/SafeFile.h"
#include "engine/data/WireWriter.h"
#include "level_data/LevelFiles.h"
#include "programs/CommandLine.h"

using namespace quillow;

int main(int count, char** words)
{
    CommandLine line(count, words,
                     "databuild SET_FOLDER OUT.bytes\n"
                     "Makes the binary data set of a folder of level texts. Also writes levelData.txt and\n"
                     "Data.Root.txt in that folder.\n");
    const std::string folder = line.TakeWord(), out = line.TakeWord();
    line.End();
    if (out.empty()) line.Refuse("a word is missing");
    auto root = LevelFiles(folder).Collect();
    return root && ReplaceFile(out, WriteWire(*root)) ? 0 : 1;
}
