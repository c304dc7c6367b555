/*
 * Pins the enciphered form of requests to exact texts, then checks that deciphering undoes
 * enciphering and refuses damaged input.
 */
#include <doctest/doctest.h>

#include "platform/net/Encryptor.h"
#include "platform/net/KorvaneRequest.h"
#include "tests/platform/ServersFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(PhoneWithServers, "questions are enciphered byte for byte as the servers expect them")
{
    // The comparison is exact, so even the lower-case hex digits of the percent escapes matter.
    CHECK(KorvaneRequest::GetParameter({{"a", "1"}}) == "rtGPt0n%2btmOqhh%2fdhkHFwg%3d%3d");
    CHECK(KorvaneRequest::GetParameter({{"vid", "123456789012"}}) ==
          "nnS8J%2b0pnrTRZm9Ui9Ee%2bS03hiHAhjq8cjzVLv5SnDc%3d");
    CHECK(KorvaneRequest::GetParameter({}) == "");
    CHECK(KorvaneRequest::EncryptForUrl("platform=android&adtype=interstitial&geo=de") ==
          "DjwKPlvpYwyQVboKXYG9zDwim54bFETWI0goomRzU55DKKeZwj5d6Rm5jplPO7Ua");
}

TEST_CASE_FIXTURE(PhoneWithServers, "what was enciphered is read back; what was cut or altered is not")
{
    std::string text;
    // The text grows after each check, so the lengths tried are 0, 3, 6, 7, 10 bytes and so on,
    // with the empty text first.
    for (int i = 0; i < 40; ++i, text += i % 3 ? "가" : "x")
        CHECK(Encryptor::Decrypt(Encryptor::Encrypt(text)) == text);
    const std::string key = "fedcba9876543210", iv = "0123456789abcdef";
    CHECK(Encryptor::Decrypt(Encryptor::Encrypt(text, key, iv), key, iv) == text);
    CHECK(Encryptor::Encrypt(text, key, "short").empty());
    // A leading byte order mark is dropped on the way back.
    CHECK(Encryptor::Decrypt(Encryptor::Encrypt("\xEF\xBB\xBF{}")) == "{}");

    const std::string cipher = Encryptor::Encrypt("{\"userLv\": 1024}");
    // Failure gives no value at all, which differs from the empty text that the loop above reads
    // back.
    for (const std::string& damaged : {std::string(), cipher.substr(4), cipher.substr(0, 20), "<html>" + cipher,
                                       cipher + "====", std::string("="), std::string("AAAA")})
        CHECK_FALSE(Encryptor::Decrypt(damaged));
}
