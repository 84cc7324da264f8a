#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine::Compression {

std::string Gzip(std::string_view data);

// What was compressed, or none if that is damaged, cut short, or more than `maximumSize` bytes.
std::optional<std::string> Gunzip(std::string_view compressed, size_t maximumSize);

}
