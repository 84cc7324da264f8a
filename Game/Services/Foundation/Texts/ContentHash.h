#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Engine/Records/RecordJson.h"

namespace Game::Services::Texts {

// Tells contents apart: 64-bit FNV-1a as 16 hexadecimal digits.
std::string HashOf(std::string_view bytes);

// That of a record's JSON. An absent record has an empty one.
template <class T>
std::string ComputeHash(const T& record) {
    return HashOf(Engine::ToJson(record));
}
template <class T>
std::string ComputeHash(const std::optional<T>& record) {
    return record ? ComputeHash(*record) : std::string();
}

}
