#include "Modules/AssetService/CacheFiles.h"

#include <charconv>
#include <fstream>
#include <set>

#include "Engine/Assets/Bytes.h"
#include "Engine/Files/Files.h"

namespace Velmora::AssetService {

namespace fs = std::filesystem;
using Engine::Assets::ByteReader;
using Engine::Assets::ByteWriter;

namespace {

constexpr size_t KeySize = 16;
constexpr size_t IndexRecordSize = 42;
constexpr int32_t MaxRecordsPerSegment = 256;

struct IndexRecord {
    CacheKey128 key;
    uint16_t version = 0;
    int64_t timestampMs = 0;
    CacheFiles::Place place;
};

// Calls `visit` with each number of the record, in the order of the file.
template <class AnyRecord, class Visit>
void ForEachNumber(AnyRecord& record, Visit visit) {
    visit(record.key.first);
    visit(record.key.second);
    visit(record.version);
    visit(record.timestampMs);
    visit(record.place.segment);
    visit(record.place.offset);
    visit(record.place.length);
}

std::string_view TextOf(const ByteWriter& writer) {
    return {reinterpret_cast<const char*>(writer.file.data()), writer.file.size()};
}

std::set<CacheKey128> ReadKeys(const fs::path& file) {
    const std::string bytes = Engine::Files::Read(file).value_or("");
    std::set<CacheKey128> keys;
    ByteReader reader{std::as_bytes(std::span(bytes))};
    while (reader.rest.size() >= KeySize) {
        const auto first = reader.Get<uint64_t>();
        keys.insert({first, reader.Get<uint64_t>()});
    }
    return keys;
}

std::map<int32_t, fs::path> FindSegments(const fs::path& folder) {
    std::map<int32_t, fs::path> segments;
    for (const auto& entry : fs::directory_iterator(folder)) {
        const std::string name = entry.path().stem();
        if (!name.starts_with("data") || entry.path().extension() != ".dat") continue;
        int32_t number = -1;
        const auto end = std::from_chars(name.data() + 4, name.data() + name.size(), number).ptr;
        if (number >= 0 && end == name.data() + name.size()) segments.emplace(number, entry.path());
    }
    return segments;
}

class Appender {
public:
    explicit Appender(const fs::path& file) {
        m_stream.exceptions(std::ios::failbit | std::ios::badbit);
        m_stream.open(file, std::ios::binary | std::ios::app);
        m_size = static_cast<int64_t>(fs::file_size(file));
    }

    int64_t Size() const { return m_size; }
    void Write(std::string_view text) {
        m_stream.write(text.data(), std::ssize(text));
        m_size += std::ssize(text);
    }
    void Flush() { m_stream.flush(); }

private:
    std::ofstream m_stream;
    int64_t m_size;
};

}

fs::path CacheFiles::Segment(const std::string& bucket, int32_t segment) const {
    return m_folder / bucket / ("data" + std::to_string(segment) + ".dat");
}

std::map<CacheKey128, CacheFiles::Place> CacheFiles::Recover(const std::string& bucket) {
    const fs::path folder = m_folder / bucket;
    const auto index = Engine::Files::Read(folder / "index.dat");
    std::map<CacheKey128, Place> places;
    if (!index) return places;

    const auto segments = FindSegments(folder);
    const auto damaged = ReadKeys(folder / "index.invalid");
    Position& position = m_positions[bucket];
    std::set<int32_t> used;
    std::string kept;
    for (std::string_view rest = *index; rest.size() >= IndexRecordSize; rest.remove_prefix(IndexRecordSize)) {
        const auto bytes = rest.substr(0, IndexRecordSize);
        IndexRecord record;
        ByteReader reader{std::as_bytes(std::span(bytes))};
        ForEachNumber(record, [&]<class Number>(Number& number) { number = reader.Get<Number>(); });
        if (record.version != m_version || record.timestampMs < m_validFromMs || !segments.contains(record.place.segment) ||
            damaged.contains(record.key)) {
            continue;
        }
        kept += bytes;
        places.insert_or_assign(record.key, record.place);
        used.insert(record.place.segment);
        if (record.place.segment > position.segment) position = {record.place.segment, 0};
        if (record.place.segment == position.segment) ++position.entries;
    }
    if (kept.size() != index->size()) Engine::Files::Write(folder / "index.dat", kept);
    Engine::Files::Delete(folder / "index.invalid");
    for (const auto& [number, file] : segments) {
        if (!used.contains(number)) Engine::Files::Delete(file);
    }
    return places;
}

std::optional<std::string> CacheFiles::Read(const std::string& bucket, const Place& place) const {
    const fs::path file = Segment(bucket, place.segment);
    std::error_code isMissing;  // if the file is missing, file_size returns -1
    const auto size = static_cast<int64_t>(fs::file_size(file, isMissing));
    constexpr int64_t Prefix = sizeof place.length;
    // Subtracts instead of adding, so that wrong numbers in the index cannot overflow.
    if (place.offset < 0 || place.length < 0 || place.offset > size || size - place.offset < Prefix + place.length)
        return {};
    std::ifstream stream(file, std::ios::binary);
    stream.seekg(place.offset + Prefix);
    std::string data(static_cast<size_t>(place.length), '\0');
    if (!stream.read(data.data(), std::ssize(data))) return {};
    return data;
}

void CacheFiles::Write(const std::string& bucket, std::span<const Entry> entries) {
    fs::create_directories(m_folder / bucket);
    Position& position = m_positions[bucket];
    ByteWriter index;
    for (size_t next = 0; next < entries.size();) {
        if (position.entries >= MaxRecordsPerSegment) position = {position.segment + 1, 0};
        Appender data(Segment(bucket, position.segment));
        for (; next < entries.size() && position.entries < MaxRecordsPerSegment; ++next, ++position.entries) {
            const Entry& entry = entries[next];
            const auto length = static_cast<int32_t>(entry.data.size());
            const IndexRecord record{entry.key, m_version, entry.timestampMs, {position.segment, data.Size(), length}};
            ForEachNumber(record, [&](auto number) { index.Put(number); });
            data.Write({reinterpret_cast<const char*>(&length), sizeof length});
            data.Write(entry.data);
        }
        data.Flush();
    }
    const fs::path indexPath = m_folder / bucket / "index.dat";
    // A full disk may have left an incomplete record at the end.
    if (fs::exists(indexPath)) fs::resize_file(indexPath, fs::file_size(indexPath) / IndexRecordSize * IndexRecordSize);
    Appender indexFile(indexPath);
    indexFile.Write(TextOf(index));
    indexFile.Flush();
}

void CacheFiles::Invalidate(const CacheKey128& key) {
    ByteWriter bytes;
    bytes.Put(key.first);
    bytes.Put(key.second);
    Appender file(m_folder / key.Bucket() / "index.invalid");
    file.Write(TextOf(bytes));
    file.Flush();
}

}
