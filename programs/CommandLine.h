// The words that a program is started with. It takes those that it knows; what is left over is refused.
#pragma once
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/TextExtension.h"

namespace quillow {

class CommandLine {
public:
    // The help's first line shows how to call the program. --help prints all of it, and ends the program.
    CommandLine(int count, char** words, std::string help) : words(words + 1, words + count), help(std::move(help))
    {
        std::atexit(CheckOutput);
        if (!Take("--help") && !Take("-h")) return;
        std::fputs(this->help.c_str(), stdout);
        std::exit(0);
    }

    bool Take(std::string_view option) { return std::erase(words, option) > 0; }
    std::string TakeWord()  // The next one that is no option; empty without one.
    {
        const auto found = std::ranges::find_if(words, [](auto& word) { return !word.starts_with("--"); });
        if (found == words.end()) return "";
        const std::string word = *found;
        words.erase(found);
        return word;
    }
    int TakeNumber(int fallback, int least = 1)  // The next word, which is no smaller.
    {
        const std::string word = TakeWord();
        if (word.empty()) return fallback;
        const auto number = ReadInt(word);
        if (!number || *number < least) RefuseWord(word);
        return *number;
    }
    template <class Condition>
    std::vector<std::string> TakeAll(Condition isWanted)
    {
        std::vector<std::string> taken;
        std::ranges::copy_if(words, std::back_inserter(taken), isWanted);
        std::erase_if(words, isWanted);
        return taken;
    }

    void End() const
    {
        if (!words.empty()) RefuseWord(words.front());
    }
    [[noreturn]] void Refuse(const std::string& reason) const
    {
        const std::string usage = help.substr(0, help.find('\n'));
        std::fprintf(stderr, "%s: %s. Usage: %s\n", usage.substr(0, usage.find(' ')).c_str(), reason.c_str(),
                     usage.c_str());
        std::exit(2);
    }

private:
    [[noreturn]] void RefuseWord(const std::string& word) const { Refuse("it can't use \"" + word + "\""); }

    // What could not be printed, as on a full disk, is no success.
    static void CheckOutput()
    {
        if (std::fflush(stdout) == 0 && std::ferror(stdout) == 0) return;
        std::perror("The output could not be written");
        std::_Exit(1);
    }

    std::vector<std::string> words;
    std::string help;
};

}  // namespace quillow
