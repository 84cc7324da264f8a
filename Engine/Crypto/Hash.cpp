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
    if (!EVP_Digest(data.data(), data.size(), digest, &size, kind, nullptr))
        throw std::runtime_error("the digest algorithm is not available");
    return Hex({digest, size});
}

}

std::string Md5(std::string_view data) { return Digest(EVP_md5(), data); }

std::string Sha256(std::string_view data) { return Digest(EVP_sha256(), data); }

std::string RandomHex(size_t bytes) {
    std::vector<unsigned char> random(bytes);
    if (RAND_bytes(random.data(), static_cast<int>(bytes)) != 1) throw std::runtime_error("cannot generate random bytes");
    return Hex(random);
}

// Formats 32 hexadecimal digits as a UUID: sets the version and variant digits and inserts the hyphens.
static std::string WriteGuid(std::string digits, char version) {
    digits[12] = version;
    digits[16] = "89ab"[digits[16] % 4];
    for (const size_t place : {20, 16, 12, 8}) digits.insert(place, 1, '-');
    return digits;
}

std::string NewGuid() { return WriteGuid(RandomHex(16), '4'); }

std::string NewTimeOrderedGuid(int64_t unixMilliseconds) {
    std::string time(12, '0');
    for (size_t i = time.size(); i-- > 0; unixMilliseconds >>= 4) time[i] = "0123456789abcdef"[unixMilliseconds & 15];
    return WriteGuid(time + RandomHex(10), '7');
}

}
