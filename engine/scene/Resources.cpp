/*
 * Finds files below one assets folder and turns template files into Template objects, each read
 * once and then copied by Instantiate. Names are relative to Folder(), and PathOf gives an empty
 * path for those that lead out of it. Failures are logged, and callers get an empty or substitute
 * result.
 */
#include "engine/scene/Resources.h"

#include <SDL.h>

#include <algorithm>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>

#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"
#include "engine/scene/Node.h"
#include "engine/scene/ScreenFile.h"
#include "engine/scene/Template.h"

namespace quillow {
namespace {

namespace fs = std::filesystem;

fs::path& Folder()
{
    static fs::path folder = Resources::DefaultFolder();
    return folder;
}

std::map<std::string, std::unique_ptr<const Template>, std::less<>> templates;  // Null while one is being read.

// Empty for a name that leads out of the folder.
fs::path PathOf(std::string_view name)
{
    const fs::path path(name);
    // Judged part by part: "a..b" passes, while "ui/../x" is refused although it would stay
    // inside. An absolute path would replace the folder when joined by the slash operator.
    const bool leadsOut = path.is_absolute() || std::find(path.begin(), path.end(), "..") != path.end();
    return leadsOut ? fs::path() : Folder() / path;
}

std::string TemplateFile(std::string_view name)
{
    return "templates/" + std::string(name) + ".json";
}

void Log(const Problems& problems)
{
    for (const std::string& problem : problems) LogError(problem);
}

}  // namespace

bool Resources::Has(std::string_view name)
{
    std::error_code error;
    return fs::is_regular_file(PathOf(name), error);
}

std::string Resources::Read(std::string_view name)
{
    if (auto bytes = ReadWholeFile(PathOf(name))) return std::move(*bytes);
    LogError("The resource is missing: " + std::string(name));
    return {};
}

std::vector<std::string> Resources::List(std::string_view folder)
{
    std::vector<std::string> names;
    std::error_code error;
    // A folder that cannot be opened gives an empty list. The names are relative to Folder() with
    // forward slashes, so they can go straight to Read.
    for (const auto& entry : fs::recursive_directory_iterator(PathOf(folder), error))
        if (entry.is_regular_file()) names.push_back(entry.path().lexically_relative(Folder()).generic_string());
    // The file system promises no order of its own.
    std::sort(names.begin(), names.end());
    return names;
}

bool Resources::LoadFields(std::string_view name, const std::function<void(Fields&)>& describe)
{
    if (!Has(name)) {
        LogError("The resource is missing: " + std::string(name));
        return false;
    }
    Problems problems;
    ReadJson(Read(name), std::string(name), describe, problems);
    Log(problems);
    return problems.empty();
}

bool Resources::HasTemplate(std::string_view name)
{
    return Has(TemplateFile(name));
}

const Template& Resources::GetTemplate(std::string_view name)
{
    static const Template none(*std::make_unique<Node>());
    const auto found = templates.find(name);
    if (found != templates.end()) {
        if (found->second) return *found->second;
        LogError("The template contains itself: " + std::string(name));
        return none;
    }
    // The null entry goes in before reading: if A holds B and B holds A, the inner request for A
    // finds it and gets the empty template instead of recursing forever. Map iterators survive
    // insertions, so `place` still holds after nested templates were added.
    const auto place = templates.emplace(name, nullptr).first;
    const std::string file = TemplateFile(name);
    Problems problems;
    ScreenParameters parameters;
    std::unique_ptr<Node> model = Has(file) ? ReadScreen(Read(file), file, problems, &parameters)
                                            : std::make_unique<Node>(fs::path(name).filename());
    // A missing template is cached as well, as an empty node named after the last part of its
    // name, so the error is logged once.
    if (!Has(file)) problems.push_back("The template is missing: " + file);
    Log(problems);
    auto made = std::make_unique<Template>(*model);
    made->parameters = std::move(parameters);
    place->second = std::move(made);
    return *place->second;
}

Node& Resources::Instantiate(std::string_view templateName, Node& parent)
{
    return parent.AddChild(GetTemplate(templateName).Copy());
}

fs::path Resources::DefaultFolder()
{
    const std::unique_ptr<char, decltype(&SDL_free)> program(SDL_GetBasePath(), SDL_free);
    // SDL allocates the path, hence SDL_free; it may return null, and then the working directory
    // serves.
    return (program ? fs::path(program.get()) : fs::current_path()) / "assets";
}

void Resources::SetFolder(fs::path folder)
{
    Folder() = std::move(folder);
    // Ends every reference that GetTemplate gave out.
    templates.clear();
}

}  // namespace quillow
