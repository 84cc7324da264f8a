#include "Engine/Compression/Zip.h"

#include <zlib.h>

#include <stdexcept>

namespace Engine::Compression {

namespace {

void Write(std::string& archive, std::initializer_list<std::pair<size_t, int>> numbers) {
    for (auto [number, bytes] : numbers) {
        for (; bytes > 0; --bytes, number >>= 8) archive += static_cast<char>(number & 0xFF);
    }
}

std::string Deflate(const std::string& content) {
    constexpr int PlainFormat = -MAX_WBITS;
    constexpr int DefaultMemory = 8;
    z_stream stream{};
    if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, PlainFormat, DefaultMemory, Z_DEFAULT_STRATEGY) != Z_OK) {
        throw std::bad_alloc();
    }
    std::string compressed(deflateBound(&stream, content.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(content.data()));
    stream.avail_in = static_cast<uInt>(content.size());
    stream.next_out = reinterpret_cast<Bytef*>(compressed.data());
    stream.avail_out = static_cast<uInt>(compressed.size());
    deflate(&stream, Z_FINISH);
    compressed.resize(stream.total_out);
    deflateEnd(&stream);
    return compressed;
}

}

std::string Zip(std::span<const ZipEntry> entries) {
    constexpr size_t Version = 20;
    constexpr size_t NamesAreUtf8 = 1 << 11;
    constexpr size_t Deflated = 8;
    constexpr size_t Midnight = 0;
    constexpr size_t FirstOfJanuary1980 = 1 << 5 | 1;

    std::string archive;
    std::string directory;
    for (const auto& [name, content] : entries) {
        if (content.size() > UINT32_MAX) throw std::length_error(name + " is too large for an archive");
        const std::string compressed = Deflate(content);
        const size_t start = archive.size();
        std::string about;
        Write(about, {{Version, 2},
                      {NamesAreUtf8, 2},
                      {Deflated, 2},
                      {Midnight, 2},
                      {FirstOfJanuary1980, 2},
                      {crc32(0, reinterpret_cast<const Bytef*>(content.data()), static_cast<uInt>(content.size())), 4},
                      {compressed.size(), 4},
                      {content.size(), 4},
                      {name.size(), 2},
                      {0, 2}});
        archive += "PK\3\4" + about + name + compressed;
        directory += "PK\1\2";
        Write(directory, {{Version, 2}});
        directory += about;
        Write(directory, {{0, 2}, {0, 2}, {0, 2}, {0, 4}, {start, 4}});
        directory += name;
    }
    const size_t start = archive.size();
    archive += directory + "PK\5\6";
    Write(archive, {{0, 2}, {0, 2}, {entries.size(), 2}, {entries.size(), 2}, {directory.size(), 4}, {start, 4}, {0, 2}});
    return archive;
}

}
