#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"

#include <memory>

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include "Engine/Crypto/Base64.h"

namespace Engine::Crypto {

RECORD_MEMBERS(KeySetting, "Engine.Crypto.KeySetting", a, b, m, s, encryptionLabel, macLabel)

namespace {

constexpr size_t KeySize = 32;
constexpr size_t IvSize = 16;
constexpr size_t TagSize = 32;

const unsigned char* Data(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }

void Check(bool succeeded) {
    if (!succeeded) throw CryptographicException("The cipher failed.");
}

}

template <size_t Size>
struct JsonAesCbcHmacCrypto::Key {
    std::array<unsigned char, Size> bytes{};
    ~Key() { OPENSSL_cleanse(bytes.data(), Size); }
};

struct JsonAesCbcHmacCrypto::Keys {
    Key<32> encryption;  // AES-128 uses the first 16 bytes
    Key<32> mac;

    void Tag(std::string_view sealed, std::string_view aad, unsigned char* tag) const {
        const std::string input = std::string(sealed) + std::string(aad);
        Check(HMAC(EVP_sha256(), mac.bytes.data(), static_cast<int>(mac.bytes.size()), Data(input), input.size(), tag,
                   nullptr));
    }

    std::string Cipher(std::string_view input, std::string_view iv, bool encrypts) const {
        const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
        std::string output(input.size() + IvSize, '\0');
        auto* place = reinterpret_cast<unsigned char*>(output.data());
        int size = 0;
        int rest = 0;
        Check(EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, encryption.bytes.data(), Data(iv), encrypts));
        Check(EVP_CipherUpdate(context.get(), place, &size, Data(input), static_cast<int>(input.size())));
        Check(EVP_CipherFinal_ex(context.get(), place + size, &rest));
        output.resize(static_cast<size_t>(size + rest));
        return output;
    }
};

JsonAesCbcHmacCrypto::JsonAesCbcHmacCrypto(KeySetting setting) : m_setting(std::move(setting)) {
    std::array<bool, KeySize> named{};
    for (const uint8_t position : m_setting.m) named[position % KeySize] = true;
    const bool namesAll = std::ranges::find(named, false) == named.end();
    if (m_setting.a.size() != KeySize || m_setting.b.size() != KeySize || m_setting.m.size() != KeySize || !namesAll ||
        m_setting.encryptionLabel.empty() || m_setting.macLabel.empty()) {
        throw CryptographicException(
            "The key setting needs 32 bytes in each of a, b and m, each position once in m, and both labels.");
    }
}

JsonAesCbcHmacCrypto::Key<32> JsonAesCbcHmacCrypto::BuildMasterKey() const {
    Key<KeySize> key;
    for (size_t i = 0; i < KeySize; ++i) key.bytes[m_setting.m[i] % KeySize] = m_setting.a[i] ^ m_setting.b[i] ^ m_setting.s;
    return key;
}

JsonAesCbcHmacCrypto::Keys JsonAesCbcHmacCrypto::DeriveKeys() const {
    const Key<KeySize> master = BuildMasterKey();
    Keys keys;
    const auto derive = [&](const std::string& label, unsigned char* key) {
        Check(HMAC(EVP_sha256(), master.bytes.data(), KeySize, Data(label), label.size(), key, nullptr));
    };
    derive(m_setting.encryptionLabel, keys.encryption.bytes.data());
    derive(m_setting.macLabel, keys.mac.bytes.data());
    return keys;
}

std::string JsonAesCbcHmacCrypto::EncryptBytes(std::string_view plain, std::string_view aad) const {
    const Keys keys = DeriveKeys();
    std::string blob(IvSize, '\0');
    Check(RAND_bytes(reinterpret_cast<unsigned char*>(blob.data()), IvSize) == 1);
    blob += keys.Cipher(plain, blob, true);
    unsigned char tag[TagSize];
    keys.Tag(blob, aad, tag);
    blob.append(reinterpret_cast<const char*>(tag), TagSize);
    return blob;
}

std::string JsonAesCbcHmacCrypto::DecryptBytes(std::string_view blob, std::string_view aad) const {
    if (blob.size() < IvSize + TagSize) throw CryptographicException("Cipher blob too short.");
    if (blob.size() == IvSize + TagSize) throw CryptographicException("Invalid cipher blob length.");
    const Keys keys = DeriveKeys();
    const std::string_view sealed = blob.substr(0, blob.size() - TagSize);
    unsigned char tag[TagSize];
    keys.Tag(sealed, aad, tag);
    if (CRYPTO_memcmp(tag, Data(blob) + sealed.size(), TagSize) != 0)
        throw CryptographicException("HMAC validation failed.");
    return keys.Cipher(sealed.substr(IvSize), sealed.substr(0, IvSize), false);
}

std::string JsonAesCbcHmacCrypto::EncryptJsonToBase64(std::string_view json, std::string_view aad) const {
    return ToBase64(EncryptBytes(json, aad));
}

std::string JsonAesCbcHmacCrypto::DecryptJsonFromBase64(std::string_view base64, std::string_view aad) const {
    const auto blob = FromBase64(base64);
    if (!blob) throw CryptographicException("The text is not Base64.");
    return DecryptBytes(*blob, aad);
}

}
