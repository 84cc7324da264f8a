#include "Engine/Crypto/Hash.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <span>
#include <stdexcept>
#include <vector>

namespace Engine::Crypto {

namespace {

std::string Hex(std::span<const unsigned char> bytes) {
    static constexpr char Digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    for (const unsigned char byte : bytes) {
        text += Digits[byte >> 4];
        text += Digits[byte & 15];
    }
    return text;
}

std::string Digest(const EVP_MD* kind, std::string_view data) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (!EVP_Digest(data.data(), data.size(), digest, &size, kind, nullptr)) throw std::runtime_error("no such digest here");
    return Hex({digest, size});
}

}

std::string Md5(std::string_view data) { return Digest(EVP_md5(), data); }

std::string Sha256(std::string_view data) { return Digest(EVP_sha256(), data); }

std::string RandomHex(size_t bytes) {
    std::vector<unsigned char> random(bytes);
    if (RAND_bytes(random.data(), static_cast<int>(bytes)) != 1) throw std::runtime_error("no random numbers to be had");
    return Hex(random);
}

std::string NewGuid() {
    std::string guid = RandomHex(16);
    guid[12] = '4';                   // made by chance,
    guid[16] = "89ab"[guid[16] % 4];  // in the form that is common
    for (const size_t place : {20, 16, 12, 8}) guid.insert(place, 1, '-');
    return guid;
}

}
