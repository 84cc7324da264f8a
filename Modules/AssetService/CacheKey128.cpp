#include "Modules/AssetService/CacheKey128.h"

#include "Engine/Crypto/Hash.h"

namespace Velmora::AssetService {

static std::string Hex(uint64_t number, size_t digits) {
    std::string text(digits, '0');
    for (; digits > 0; number >>= 4) text[--digits] = "0123456789abcdef"[number & 0xf];
    return text;
}

CacheKey128 CacheKey128::Of(std::string_view text) {
    const std::string digits = Engine::Crypto::Sha256(text);
    return {std::stoull(digits.substr(0, 16), nullptr, 16), std::stoull(digits.substr(16, 16), nullptr, 16)};
}

std::string CacheKey128::Bucket() const { return Hex(first, 2); }

std::string CacheKey128::ToString() const { return Hex(first, 16) + Hex(second, 16); }

}
