#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Engine::Crypto {

// Digests as lower-case hexadecimal digits. MD5 is not secure: use it only where a format or a server requires it.
std::string Md5(std::string_view data);
std::string Sha256(std::string_view data);

// Cryptographically secure random data as hexadecimal digits, two for each byte.
std::string RandomHex(size_t bytes);

std::string NewGuid();
std::string NewTimeOrderedGuid(int64_t unixMilliseconds);

}
