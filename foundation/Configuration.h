// Settings of the build, by key, from the resource "tovmodule.configuration.json". Nothing changes them at run time.
#pragma once
#include <string>

namespace quillow {

class Configuration {
public:
    // For bool, int, float and std::string. Numbers and texts are converted; a text that holds no such value is an
    // error (std::invalid_argument). A list or an object gives the default, with a log line.
    template <class T>
    static T Get(const std::string& key, T defaultValue);

    static void Reload();  // For tests.
};

}  // namespace quillow
