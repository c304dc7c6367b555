#include "foundation/MobileStorage.h"

#include "engine/data/AtReset.h"
#include "engine/data/Preferences.h"
#include "foundation/Root.h"

namespace quillow {
namespace {

namespace fs = std::filesystem;

const char* const levelFolder = "levels";

fs::path FindProject()
{
    std::error_code error;
    const fs::path started = fs::current_path(error);
    return fs::is_directory(started / levelFolder, error) ? started : fs::path();
}

fs::path& ProjectRoot()
{
    static fs::path path = FindProject();
    return path;
}
const AtReset reset([] { ProjectRoot() = FindProject(); });

}  // namespace

const fs::path& MobileStorage::GetProjectRootPath()
{
    return ProjectRoot();
}

void MobileStorage::SetProjectRootPath(fs::path path)
{
    ProjectRoot() = std::move(path);
}

std::string MobileStorage::GetPostfix()
{
    const std::string inUse = Root::GetPostfix();
    return Preferences::GetText("RoriduRodedezuz.Postfix", inUse.empty() ? "MASTER" : inUse);
}

fs::path MobileStorage::GetBasePath()
{
    return GetBasePath(GetPostfix());
}

fs::path MobileStorage::GetBasePath(const std::string& setName)
{
    const fs::path& project = GetProjectRootPath();
    return (project.empty() ? Preferences::DefaultFolder() / "Data" : project / levelFolder) / setName;
}

bool IsPlainName(const std::string& name)
{
    return !name.empty() && name != "." && name != ".." &&
           name.find_first_of(std::string_view("/\\\0", 3)) == name.npos;
}

}  // namespace quillow
