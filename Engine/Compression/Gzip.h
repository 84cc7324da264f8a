#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine::Compression {

std::string Gzip(std::string_view data);

// Returns nullopt if the input is damaged or cut short, or if the result is larger than `maximumSize` bytes.
std::optional<std::string> Gunzip(std::string_view compressed, size_t maximumSize);

}
