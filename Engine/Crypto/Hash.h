#pragma once

#include <string>
#include <string_view>

namespace Engine::Crypto {

// Digests, written as lower-case hexadecimal digits. MD5 is for those who insist on it; it protects nothing.
std::string Md5(std::string_view data);
std::string Sha256(std::string_view data);

// That many bytes that nobody can guess, as hexadecimal digits.
std::string RandomHex(size_t bytes);

}
