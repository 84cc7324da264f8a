#pragma once

#include <array>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"

namespace Engine::Crypto {

class CryptographicException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// What the key is made of, in pieces that say nothing by themselves. Everybody who is to read the same envelopes needs the
// same setting.
struct KeySetting {
    std::vector<uint8_t> a;
    std::vector<uint8_t> b;
    std::vector<uint8_t> m;  // where in the key each byte of the two tables belongs
    uint8_t s = 0;
    std::string encryptionLabel;
    std::string macLabel;
    RECORD(KeySetting);
};

// Seals data so that it can neither be read nor changed unnoticed on the device. An envelope is 16 random bytes, the data
// under AES-128-CBC, and an HMAC-SHA256 of both and of `aad`, which the reader has to know as well. The key is put together
// for each call and wiped after it.
class JsonAesCbcHmacCrypto {
public:
    // Throws a CryptographicException when the setting is incomplete.
    explicit JsonAesCbcHmacCrypto(KeySetting setting);

    std::string EncryptBytes(std::string_view plain, std::string_view aad = {}) const;
    // Throws a CryptographicException for anything but an envelope made with this setting and `aad`.
    std::string DecryptBytes(std::string_view blob, std::string_view aad = {}) const;

    std::string EncryptJsonToBase64(std::string_view json, std::string_view aad = {}) const;
    std::string DecryptJsonFromBase64(std::string_view base64, std::string_view aad = {}) const;

private:
    template <size_t Size>
    struct Key;
    struct Keys;

    Key<32> BuildMasterKey() const;
    Keys DeriveKeys() const;

    KeySetting m_setting;
};

}
