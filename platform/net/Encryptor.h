#pragma once
#include <optional>
#include <string>

namespace quillow {

// The cipher that the game shares with the maker's servers.
class Encryptor {
public:
    // The key, 16 letters, is the build's setting "cipherKey".
    static std::string Encrypt(const std::string& text);                 // Base64. Empty without a key.
    static std::optional<std::string> Decrypt(const std::string& text);  // None when it was cut or altered.

    // With another key, and another start of the chain, which is usually the key itself. Both have 16 letters.
    static std::string Encrypt(const std::string& text, const std::string& key, const std::string& iv);
    static std::optional<std::string> Decrypt(const std::string& text, const std::string& key, const std::string& iv);
};

}  // namespace quillow
