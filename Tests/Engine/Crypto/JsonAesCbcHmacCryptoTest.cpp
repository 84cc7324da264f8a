#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"

#include <gtest/gtest.h>

#include "Engine/Crypto/Base64.h"

namespace Engine::Crypto {
namespace {

struct JsonAesCbcHmacCryptoTest : testing::Test {
    static KeySetting Setting() {
        KeySetting setting{.s = 7, .encryptionLabel = "abc", .macLabel = "def"};
        for (uint8_t i = 0; i < 32; ++i) {
            setting.a.push_back(i);
            setting.b.push_back(uint8_t(200 - i));
            setting.m.push_back(uint8_t(31 - i));
        }
        return setting;
    }
    JsonAesCbcHmacCrypto crypto{Setting()};

    std::string Failure(const std::string& blob, std::string_view aad = {}) const {
        try {
            crypto.DecryptBytes(blob, aad);
            return "none";
        } catch (const CryptographicException& error) {
            return error.what();
        }
    }
};

TEST_F(JsonAesCbcHmacCryptoTest, EncryptedDataCanBeDecrypted) {
    for (const size_t size : {0, 1, 15, 16, 17, 5000}) {
        const std::string plain(size, 'x');
        const std::string blob = crypto.EncryptBytes(plain);
        EXPECT_EQ(blob.size(), size / 16 * 16 + 64);
        EXPECT_EQ(crypto.DecryptBytes(blob), plain);
        EXPECT_NE(crypto.EncryptBytes(plain), blob);
    }
    EXPECT_EQ(crypto.EncryptJsonToBase64("").size(), 88u);
    EXPECT_EQ(crypto.DecryptJsonFromBase64(crypto.EncryptJsonToBase64("{\"é\":1}")), "{\"é\":1}");
}

// Players' saved files must always stay readable.
TEST_F(JsonAesCbcHmacCryptoTest, OldFilesCanStillBeDecrypted) {
    EXPECT_EQ(crypto.DecryptJsonFromBase64(
                  "ZGVmZ2hpamtsbW5vcHFyc6GKMyordQeg0qOMPdukN54praZ3m4UaaHLC+b1jqerOgpgMQE/FmQX5q6rdYeRnnA=="),
              R"({"current":1})");
}

TEST_F(JsonAesCbcHmacCryptoTest, ChangedDataIsRejected) {
    const std::string blob = crypto.EncryptBytes("text", "level 1");
    EXPECT_EQ(crypto.DecryptBytes(blob, "level 1"), "text");
    EXPECT_EQ(Failure(blob), "HMAC validation failed.");
    EXPECT_EQ(Failure(blob, "level 2"), "HMAC validation failed.");
    for (size_t i = 0; i < blob.size(); ++i) {
        std::string changed = blob;
        changed[i] ^= 1;
        EXPECT_EQ(Failure(changed, "level 1"), "HMAC validation failed.");
    }
    EXPECT_EQ(Failure(std::string(47, 'x')), "Cipher blob too short.");
    EXPECT_EQ(Failure(std::string(48, 'x')), "Invalid cipher blob length.");
    EXPECT_THROW(crypto.DecryptJsonFromBase64("no base64"), CryptographicException);
}

TEST_F(JsonAesCbcHmacCryptoTest, AnIncompleteKeySettingIsRejected) {
    KeySetting setting = Setting();
    setting.m[3] = setting.m[4];  // one position in the master key now gets no byte
    EXPECT_THROW(JsonAesCbcHmacCrypto{setting}, CryptographicException);
}

TEST(Base64Test, BytesCanBeEncodedAndDecodedAndInvalidTextIsRejected) {
    const std::pair<std::string, std::string> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xfe", "//4="}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    for (const char* text : {"Zg=", "Zg", "Z===", "Zm9v Zg==", "Z=8=", "Zm!v", "Zm9v----"})
        EXPECT_FALSE(FromBase64(text)) << text;
}

}
}
