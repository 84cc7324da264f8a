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

// The master key is computed from `a`, `b`, `m` and `s`. No single one of them reveals it. The keys for encryption and
// for the HMAC are computed from the master key and one label each.
struct KeySetting {
    std::vector<uint8_t> a;
    std::vector<uint8_t> b;
    std::vector<uint8_t> m;  // m[i] is the position of the byte a[i] ^ b[i] ^ s in the master key
    uint8_t s = 0;
    std::string encryptionLabel;
    std::string macLabel;
    RECORD(KeySetting);
};

// An encrypted blob is a random 16-byte initialisation vector, the data encrypted with AES-128-CBC, and an HMAC-SHA256
// of both and of `aad` (additional authenticated data). The keys are computed for each call and then wiped from memory.
class JsonAesCbcHmacCrypto {
public:
    // Throws a CryptographicException if the setting is not valid.
    explicit JsonAesCbcHmacCrypto(KeySetting setting);

    std::string EncryptBytes(std::string_view plain, std::string_view aad = {}) const;
    // Throws a CryptographicException if `blob` was changed, or was encrypted with another setting or `aad`.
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
