// The game's data files, by name from the folder `assets` beside the program.
// What is missing or damaged gives one log line that names the file and the place; the game goes on without it.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/JsonFields.h"

namespace quillow {

class Node;
class Template;

class Resources {
public:
    // Names are paths with "/", such as "texts/English.csv". A name that leads out of the folder finds nothing.
    static bool Has(std::string_view name);
    static std::string Read(std::string_view name);                 // The whole file, text or bytes. From any thread.
    static std::vector<std::string> List(std::string_view folder);  // Names of all files below, in order.

    // Fills the described fields of an object from a JSON file. False: not all of it could be read.
    template <class T>
    static bool Load(std::string_view name, T& object)
    {
        return LoadFields(name, [&](Fields& fields) { object.Describe(fields); });
    }

    // "ClearPopup" is the file "templates/ClearPopup.json": see ScreenFile.h. It is read once.
    static bool HasTemplate(std::string_view name);
    static const Template& GetTemplate(std::string_view name);
    static Node& Instantiate(std::string_view templateName, Node& parent);

    // Also forgets the templates that were read. For tests.
    static void SetFolder(std::filesystem::path folder);
    static std::filesystem::path DefaultFolder();

private:
    static bool LoadFields(std::string_view name, const std::function<void(Fields&)>& describe);
};

}  // namespace quillow
