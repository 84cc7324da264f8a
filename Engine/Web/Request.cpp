#include "Engine/Web/Request.h"

#include <algorithm>

namespace Engine::Web {

namespace {

char Lower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }

bool IsPlain(char c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' || c == '.' || c == '_' ||
           c == '~';
}

}

std::string_view Answer::Find(std::string_view header) const {
    const auto found = std::ranges::find_if(
        headers, [&](const Header& each) { return std::ranges::equal(each.name, header, {}, Lower, Lower); });
    return found == headers.end() ? std::string_view() : found->value;
}

std::string Escape(std::string_view text) {
    static constexpr char Digits[] = "0123456789ABCDEF";
    std::string escaped;
    for (const char c : text) {
        if (IsPlain(c)) {
            escaped += c;
        } else {
            const auto byte = static_cast<unsigned char>(c);
            escaped += {'%', Digits[byte >> 4], Digits[byte & 15]};
        }
    }
    return escaped;
}

}
