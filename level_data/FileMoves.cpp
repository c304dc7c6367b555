/*
 * Renames a list of files one by one and, at the first failure, renames those already done back,
 * last one first.
 */
#include "level_data/FileMoves.h"

#include "engine/data/Log.h"

namespace quillow {
namespace {

bool MoveFile(const FileMove& move)
{
    std::error_code error;
    // rename would silently replace a file. symlink_status doesn't follow links, so even a link to
    // nothing counts as taken.
    if (std::filesystem::exists(std::filesystem::symlink_status(move.to, error)))
        error = std::make_error_code(std::errc::file_exists);
    else
        std::filesystem::rename(move.from, move.to, error);
    if (error) LogError("Not moved: " + move.from.string() + " to " + move.to.string() + ": " + error.message());
    return !error;
}

}  // namespace

bool MoveFiles(const std::vector<FileMove>& moves)
{
    // If moves[2] fails, 1 and then 0 go back. A chain such as 1 to 2 after 2 to 3 needs this
    // order, as each place must be free again.
    for (size_t done = 0; done < moves.size(); ++done) {
        if (MoveFile(moves[done])) continue;
        while (done-- > 0) MoveFile({moves[done].to, moves[done].from});
        return false;
    }
    return true;
}

}  // namespace quillow
