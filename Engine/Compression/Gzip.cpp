#include "Engine/Compression/Gzip.h"

#include <zlib.h>

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace Engine::Compression {

namespace {

constexpr int GzipFormat = 16 + MAX_WBITS;

z_stream Over(std::string_view data) {
    if (data.size() > std::numeric_limits<int>::max()) throw std::length_error("cannot process more than 2 GB at once");
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(data.data()));
    stream.avail_in = static_cast<uInt>(data.size());
    return stream;
}

}

std::string Gzip(std::string_view data, Smallest smallest) {
    constexpr int DefaultMemory = 8;
    const int level = smallest == Smallest::Yes ? Z_BEST_COMPRESSION : Z_DEFAULT_COMPRESSION;
    z_stream stream = Over(data);
    if (deflateInit2(&stream, level, Z_DEFLATED, GzipFormat, DefaultMemory, Z_DEFAULT_STRATEGY) != Z_OK) {
        throw std::bad_alloc();
    }
    std::string compressed(deflateBound(&stream, data.size()), '\0');
    stream.next_out = reinterpret_cast<Bytef*>(compressed.data());
    stream.avail_out = static_cast<uInt>(compressed.size());
    deflate(&stream, Z_FINISH);
    compressed.resize(stream.total_out);
    deflateEnd(&stream);
    return compressed;
}

std::optional<std::string> Gunzip(std::string_view compressed, size_t maximumSize) {
    z_stream stream = Over(compressed);
    if (inflateInit2(&stream, GzipFormat) != Z_OK) throw std::bad_alloc();
    std::string data;
    char part[16 * 1024];
    int result = Z_OK;
    while (result == Z_OK && data.size() <= maximumSize) {
        stream.next_out = reinterpret_cast<Bytef*>(part);
        stream.avail_out = sizeof part;
        result = inflate(&stream, Z_NO_FLUSH);
        data.append(part, sizeof part - stream.avail_out);
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END || data.size() > maximumSize) return std::nullopt;
    return data;
}

}
