// Settings of the build, by key, from the resource "tovmodule.configuration.json". Nothing changes them at run time.
#pragma once
#include <string>

#include "engine/scene/Routine.h"

namespace quillow {

class Configuration {
public:
    // For bool, int, float and std::string. Numbers and texts are converted; a text that holds no such value is an
    // error (std::invalid_argument). A list or an object gives the default, with a log line.
    template <class T>
    static T Get(const std::string& key, T defaultValue);

    // The same for start-up work that tells how long it takes.
    template <class T>
    static Task<T> GetAsync(std::string key, T defaultValue);

    // What the build was given stays: always false.
    template <class T>
    static bool Set(const std::string&, const T&)
    {
        return false;
    }

    static void Reload();  // For tests.
};

}  // namespace quillow
