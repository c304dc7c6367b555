#pragma once
#include <string>

namespace quillow {

// Whether libvorbis may have the file: a header with an empty code book would stop it for good.
bool HasSoundHeaders(const std::string& file);

}  // namespace quillow
