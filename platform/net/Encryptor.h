#pragma once
#include <optional>
#include <string>

namespace quillow {

// The cipher that the game shares with the maker's servers. The key, 16 letters, is the build's setting "cipherKey".
class Encryptor {
public:
    static std::string Encrypt(const std::string& text);                 // Base64. Empty without a key.
    static std::optional<std::string> Decrypt(const std::string& text);  // None when it was cut or altered.
};

}  // namespace quillow
