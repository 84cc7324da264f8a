#pragma once

#include <array>
#include <cstdint>
#include <stdexcept>
#include <string_view>

#include "Engine/Records/Record.h"

namespace Velmora::FileStorage {

enum class LoadStatus : int32_t { Ok, NotFound, WrongMagic, WrongContentType, Corrupted };
ENUM_NAMES(LoadStatus, Ok, NotFound, WrongMagic, WrongContentType, Corrupted)

namespace ContentTypes {

constexpr uint32_t FromTag(std::string_view tag) {
    if (tag.size() != 4) throw std::invalid_argument("Tag must be exactly 4 ASCII characters.");
    uint32_t packed = 0;
    for (size_t i = 0; i < tag.size(); ++i) {
        const auto character = static_cast<unsigned char>(tag[i]);
        if (character >= 128) throw std::invalid_argument("Tag must contain only ASCII characters.");
        packed |= uint32_t{character} << 8 * i;
    }
    return packed;
}

}

// The 13 bytes before each stored payload. They contain its type and its length, so that foreign and incomplete files
// are detected:
//
//     0  "QBFS"    4  version (lower 4 bits) and flags (upper 4 bits)    5  content type    9  length of the payload
struct FileHeader {
    static constexpr size_t Size = 13;
    static constexpr uint32_t Magic = ContentTypes::FromTag("QBFS");
    static constexpr size_t VersionOffset = 4;
    static constexpr uint8_t CurrentVersion = 2;
    static constexpr uint8_t VersionMask = 0x0F;
    static constexpr uint8_t FlagsMask = 0xF0;
    static constexpr uint8_t FirstVersionWithFlags = 2;

    // Marks a temporary file that waits to be confirmed. Confirmed files may still have the flag, but there it has no
    // meaning.
    static constexpr uint8_t FlagPending = 0x10;

    struct HeaderInfo {
        LoadStatus status = LoadStatus::Ok;
        uint32_t contentType = 0;
        int32_t payloadLength = 0;
        bool isPending = false;
    };

    static std::array<char, Size> Write(uint32_t contentType, size_t payloadLength, uint8_t flags);

    // Checks the header of `bytes`, which must be the whole file. Does not check the content type.
    static HeaderInfo Read(std::string_view bytes);
};

}
