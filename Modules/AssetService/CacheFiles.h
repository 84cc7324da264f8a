#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Modules/AssetService/CacheKey128.h"

namespace Velmora::AssetService {

// The files of the cache: a folder for each of its 256 buckets, with
//  - "data0.dat", "data1.dat" and so on: what was written, each behind its length. They only grow, and go as a whole once
//    nothing in them is needed any more;
//  - "index.dat": where what lies;
//  - "index.invalid": the keys that turned out to be damaged since the start.
//
// Not for the main thread. What the disk refuses is thrown.
class CacheFiles {
public:
    struct Place {
        int32_t segment = 0;
        int64_t offset = 0;
        int32_t length = 0;
    };
    struct Entry {
        CacheKey128 key;
        int64_t timestampMs = 0;
        std::string data;
    };

    // What has another version, or was written before `validFromMs`, is forgotten.
    CacheFiles(std::filesystem::path folder, uint16_t version, int64_t validFromMs)
        : m_folder(std::move(folder)), m_version(version), m_validFromMs(validFromMs) {}

    // Tidies a bucket and tells what is in it. To be called once for each bucket, before anything else.
    std::map<CacheKey128, Place> Recover(const std::string& bucket);

    // None if the file is gone, or too short to hold it.
    std::optional<std::string> Read(const std::string& bucket, const Place& place) const;

    // All of one bucket.
    void Write(const std::string& bucket, std::span<const Entry> entries);
    void Invalidate(const CacheKey128& key);

private:
    // Where the next entry of a bucket goes.
    struct Position {
        int32_t segment = 0;
        int32_t entries = 0;
    };

    std::filesystem::path Segment(const std::string& bucket, int32_t segment) const;

    const std::filesystem::path m_folder;
    const uint16_t m_version;
    const int64_t m_validFromMs;
    std::map<std::string, Position> m_positions;
};

}
