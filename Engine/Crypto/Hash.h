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

// A random UUID, such as "0b5cbe1c-7d53-4c8e-9a3b-2f6d1e0c9a77".
std::string NewGuid();
// A UUID that begins with the time in milliseconds since 1970, so that later ones sort after earlier ones.
std::string NewTimeOrderedGuid(int64_t milliseconds);

}
