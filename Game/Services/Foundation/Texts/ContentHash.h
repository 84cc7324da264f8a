#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Engine/Records/RecordJson.h"

namespace Game::Services::Texts {

// 64-bit FNV-1a hash as 16 hexadecimal digits. Not cryptographic.
std::string HashOf(std::string_view bytes);

template <class T>
std::string ComputeHash(const T& record) {
    return HashOf(Engine::ToJson(record));
}
template <class T>
std::string ComputeHash(const std::optional<T>& record) {
    return record ? ComputeHash(*record) : std::string();
}

}
