#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Modules/AssetService/CacheKey128.h"

namespace Velmora::AssetService {

// The files of an ImmutableFileCache. Each of its 256 buckets has a folder with
//  - "data0.dat", "data1.dat" and so on: the entries, each preceded by its length.
//  - "index.dat": the position of each entry.
//  - "index.invalid": keys of entries that were found damaged since the last `Recover`.
//
// Don't use it on the main thread: all functions wait for the disk. All except `Read` throw if reading or writing
// fails.
class CacheFiles {
public:
    struct Place {
        int32_t segment = 0;  // number of the data file
        int64_t offset = 0;
        int32_t length = 0;
    };
    struct Entry {
        CacheKey128 key;
        int64_t timestampMs = 0;
        std::string data;
    };

    CacheFiles(std::filesystem::path folder, uint16_t version, int64_t validFromMs)
        : m_folder(std::move(folder)), m_version(version), m_validFromMs(validFromMs) {}

    // Removes outdated and damaged entries of a bucket and returns the places of the others. Call it once for each
    // bucket, before other functions use the bucket.
    std::map<CacheKey128, Place> Recover(const std::string& bucket);

    std::optional<std::string> Read(const std::string& bucket, const Place& place) const;
    void Write(const std::string& bucket, std::span<const Entry> entries);
    void Invalidate(const CacheKey128& key);

private:
    // The last data file of a bucket, and its number of entries.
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
