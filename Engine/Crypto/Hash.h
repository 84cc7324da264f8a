#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Engine::Crypto {

// Digests, written as lower-case hexadecimal digits. MD5 is for those who insist on it; it protects nothing.
std::string Md5(std::string_view data);
std::string Sha256(std::string_view data);

// That many bytes that nobody can guess, as hexadecimal digits.
std::string RandomHex(size_t bytes);

// An id that no two things share: "0b5cbe1c-7d53-4c8e-9a3b-2f6d1e0c9a77".
std::string NewGuid();
// The same, and later ones sort behind earlier ones: it begins with the milliseconds since 1970.
std::string NewTimeOrderedGuid(int64_t milliseconds);

}
