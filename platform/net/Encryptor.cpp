/*
 * Enciphers text with AES-128 in CBC mode, written in Base64, and turns such texts back. Encrypt
 * adds its own padding, counted in UTF-16 units rather than bytes, and fills up the last block
 * with zeros; Decrypt takes texts with or without these zeros. The short forms pass the configured
 * key as both key and iv, and an unusable key gives their empty results through the size checks of
 * the long forms.
 */
#include "platform/net/Encryptor.h"

#include <openssl/evp.h>

#include <memory>

#include "engine/data/Utf8.h"
#include "foundation/Configuration.h"
#include "foundation/Debugger.h"

namespace quillow {
namespace {

constexpr size_t blockSize = 16;
constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";  // Some servers begin a text with it.

std::string CipherKey()
{
    const std::string key = Configuration::Get<std::string>("cipherKey", "");
    if (key.size() == blockSize) return key;
    Debugger::Error("Encryptor: the setting cipherKey must have 16 letters");
    return "";
}

// AES-128 over whole blocks.
std::string Cipher(const std::string& bytes, const std::string& key, const std::string& iv, bool isEncrypting)
{
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, reinterpret_cast<const uint8_t*>(key.data()),
                      reinterpret_cast<const uint8_t*>(iv.data()), isEncrypting);
    // Padding is Encrypt's work. With the library's own, deciphering would hold back the last
    // block until a final call; without it, whole blocks come out in one update.
    EVP_CIPHER_CTX_set_padding(context.get(), 0);
    std::string result(bytes.size(), 0);
    int size = 0;
    EVP_CipherUpdate(context.get(), reinterpret_cast<uint8_t*>(result.data()), &size,
                     reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size()));
    return result;
}

std::string ToBase64(const std::string& bytes)
{
    // Each 3 bytes begun give 4 letters, and EVP_EncodeBlock writes a closing zero: 16 bytes need
    // 24 + 1, and the resize drops the extra one.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, 0);
    text.resize(size_t(EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()),
                                       reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size()))));
    return text;
}

std::optional<std::string> FromBase64(std::string text)
{
    std::erase_if(text, [](char letter) { return std::isspace(uint8_t(letter)); });
    const size_t end = std::min(text.find('='), text.size()), padding = text.size() - end;
    if (text.size() % 4 != 0 || padding > 2 || text.find_first_not_of('=', end) != text.npos) return std::nullopt;
    std::string bytes(text.size() / 4 * 3, 0);
    const int size = EVP_DecodeBlock(reinterpret_cast<uint8_t*>(bytes.data()),
                                     reinterpret_cast<const uint8_t*>(text.data()), int(text.size()));
    if (size < 0) return std::nullopt;
    // The decoder counts each = as a zero byte: 24 letters with two of them give 18 bytes, of
    // which 16 are real.
    bytes.resize(size_t(size) - padding);
    return bytes;
}

// Letters are counted as the servers count them: one beyond the first 65536 is two.
size_t UnitCount(std::u32string_view letters)
{
    size_t count = letters.size();
    for (const char32_t letter : letters) count += letter >= 0x10000;
    return count;
}

// The code of the last letter tells how many were added. None when there are not so many.
std::optional<std::u32string> WithoutPadding(std::u32string letters)
{
    // `letters` must not be empty.
    const size_t count = letters.back();
    if (count > letters.size()) return std::nullopt;
    letters.resize(letters.size() - count);
    return letters;
}

}  // namespace

std::string Encryptor::Encrypt(const std::string& text)
{
    const std::string key = CipherKey();
    return Encrypt(text, key, key);
}

std::string Encryptor::Encrypt(const std::string& text, const std::string& key, const std::string& iv)
{
    if (key.size() != blockSize || iv.size() != blockSize) return "";
    // From 1 to 16, a full block when the count divides evenly, so there is a code to read back.
    // "é" is one unit but two bytes: 15 codes make 17 bytes, and 15 zeros fill up to 32.
    const size_t padding = blockSize - UnitCount(DecodeUtf8(text)) % blockSize;
    std::string bytes = text + std::string(padding, char(padding));
    bytes.resize((bytes.size() + blockSize - 1) / blockSize * blockSize);  // Letters beyond ASCII leave a gap.
    return ToBase64(Cipher(bytes, key, iv, true));
}

std::optional<std::string> Encryptor::Decrypt(const std::string& text)
{
    const std::string key = CipherKey();
    return Decrypt(text, key, key);
}

std::optional<std::string> Encryptor::Decrypt(const std::string& text, const std::string& key, const std::string& iv)
{
    if (key.size() != blockSize || iv.size() != blockSize) return std::nullopt;
    const auto bytes = FromBase64(text);
    if (!bytes || bytes->empty() || bytes->size() % blockSize != 0) return std::nullopt;
    std::string plain = Cipher(*bytes, key, iv, false);
    if (plain.starts_with(byteOrderMark)) plain.erase(0, byteOrderMark.size());
    const std::u32string letters = DecodeUtf8(plain);
    if (letters.back() != 0) {
        const auto unpadded = WithoutPadding(letters);
        return unpadded ? std::optional(EncodeUtf8(*unpadded)) : std::nullopt;
    }
    // The gap that Encrypt fills.
    const size_t end = letters.find_last_not_of(U'\0') + 1;
    // The last code n must be at most 16, fit in the text and stand n times in a row; else the
    // text is returned as it is. The "é" of Encrypt comes back as 1 + 15 + 15 letters: `end` is
    // 16, and the 15 codes before it are all 15.
    const bool isPadded =
        end > 0 && letters[end - 1] <= blockSize && letters[end - 1] <= end &&
        letters.substr(end - letters[end - 1], letters[end - 1]) == std::u32string(letters[end - 1], letters[end - 1]);
    return isPadded ? EncodeUtf8(*WithoutPadding(letters.substr(0, end))) : plain;
}

}  // namespace quillow
