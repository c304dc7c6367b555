// A new, empty folder with a name that nobody else has. It goes with its owner.
#pragma once
#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <system_error>

namespace quillow {

class TemporaryFolder : public std::filesystem::path {
public:
    explicit TemporaryFolder(const std::filesystem::path& parent = std::filesystem::temp_directory_path())
        : path(Make(parent / "quillow-XXXXXX"))
    {
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    ~TemporaryFolder()
    {
        std::error_code error;
        std::filesystem::remove_all(*this, error);
    }

private:
    static std::string Make(std::string form)
    {
        if (!mkdtemp(form.data())) throw std::system_error(errno, std::generic_category(), "No new folder as " + form);
        return form;
    }
};

}  // namespace quillow
