#include "Modules/FileStorage/FileHeader.h"

#include <bit>
#include <cstring>

namespace Velmora::FileStorage {

static_assert(std::endian::native == std::endian::little);

static constexpr size_t ContentTypeOffset = 5;
static constexpr size_t LengthOffset = 9;

std::array<char, FileHeader::Size> FileHeader::Write(uint32_t contentType, size_t payloadLength, uint8_t flags) {
    if (!std::in_range<int32_t>(payloadLength)) throw std::length_error("the payload is too long");
    std::array<char, Size> header;
    const auto put = [&](size_t offset, auto value) { std::memcpy(header.data() + offset, &value, sizeof value); };
    put(0, Magic);
    put(VersionOffset, static_cast<uint8_t>((flags & FlagsMask) | CurrentVersion));
    put(ContentTypeOffset, contentType);
    put(LengthOffset, static_cast<int32_t>(payloadLength));
    return header;
}

FileHeader::HeaderInfo FileHeader::Read(std::string_view bytes) {
    if (bytes.size() < Size) return {LoadStatus::Corrupted};
    const auto get = [&]<class T>(size_t offset, T value) {
        std::memcpy(&value, bytes.data() + offset, sizeof value);
        return value;
    };
    if (get(0, uint32_t{}) != Magic) return {LoadStatus::WrongMagic};
    const auto versionByte = get(VersionOffset, uint8_t{});
    const int version = versionByte & VersionMask;
    const auto length = get(LengthOffset, int32_t{});
    if (version == 0 || length < 0 || bytes.size() != Size + static_cast<size_t>(length)) return {LoadStatus::Corrupted};
    return {LoadStatus::Ok, get(ContentTypeOffset, uint32_t{}), length,
            version >= FirstVersionWithFlags && (versionByte & FlagPending) != 0};
}

}
