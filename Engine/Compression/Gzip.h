#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine::Compression {

enum class Smallest : uint8_t { No, Yes };

// `Smallest::Yes` takes longer.
std::string Gzip(std::string_view data, Smallest smallest = Smallest::No);

// Returns nullopt if the input is damaged or cut short, or if the result is larger than `maximumSize` bytes.
std::optional<std::string> Gunzip(std::string_view compressed, size_t maximumSize);

}
