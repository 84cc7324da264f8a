#pragma once

#include <cstddef>
#include <cstring>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

namespace Engine::Assets {

struct ByteWriter {
    std::vector<std::byte> file;

    void Bytes(const void* data, std::size_t size) {
        const auto* bytes = static_cast<const std::byte*>(data);
        file.insert(file.end(), bytes, bytes + size);
    }
    template <class Number>
    void Put(Number value) {
        static_assert(std::is_arithmetic_v<Number>);
        Bytes(&value, sizeof value);
    }
};

// A read beyond the end returns 0 or an empty result and sets `isComplete` to false for good.
struct ByteReader {
    std::span<const std::byte> rest;
    bool isComplete = true;

    std::span<const std::byte> Bytes(std::size_t size) {
        if (size > rest.size()) {
            isComplete = false;
            return {};
        }
        const auto bytes = rest.first(size);
        rest = rest.subspan(size);
        return bytes;
    }
    std::string Text(std::size_t size) {
        const auto bytes = Bytes(size);
        return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    }
    template <class Number>
    Number Get() {
        Number value{};
        if (const auto bytes = Bytes(sizeof value); !bytes.empty()) std::memcpy(&value, bytes.data(), sizeof value);
        return value;
    }
};

}
