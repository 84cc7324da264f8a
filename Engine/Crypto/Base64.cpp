#include "Engine/Crypto/Base64.h"

#include <openssl/evp.h>

namespace Engine::Crypto {

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
                    static_cast<int>(bytes.size()));
    text.pop_back();
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    const size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    const std::string_view letters = text.substr(0, text.size() - padding);
    const bool isWhole = text.size() % 4 == 0 && letters.find_first_of("= \t\r\n") == std::string_view::npos;
    std::string bytes(text.size() / 4 * 3, '\0');
    // OpenSSL skips '-' at the end of the text. Then it decodes fewer bytes.
    if (!isWhole ||
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), reinterpret_cast<const unsigned char*>(text.data()),
                        static_cast<int>(text.size())) != std::ssize(bytes)) {
        return std::nullopt;
    }
    bytes.resize(bytes.size() - padding);
    return bytes;
}

}
