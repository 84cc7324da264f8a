#include "Modules/AssetService/ImmutableFileCache.h"

#include <stdexcept>

namespace Velmora::AssetService {

using Engine::Task;

static int64_t UnixMilliseconds(Engine::UtcTime time) {
    return std::chrono::duration_cast<std::chrono::milliseconds>(time.time_since_epoch()).count();
}

ImmutableFileCache::ImmutableFileCache(Engine::Frame& frame, Engine::Worker& worker, Logging::ILogger& logger)
    : m_frame(frame), m_worker(worker), m_logger(logger), m_recoveries(frame.Errors()), m_writing(frame.Errors()) {}

void ImmutableFileCache::Initialize(const std::filesystem::path& cacheDirectory, uint16_t version,
                                    Engine::UtcTime validFrom) {
    if (cacheDirectory.empty()) throw std::invalid_argument("Cache directory path cannot be null or empty.");
    m_files = std::make_shared<CacheFiles>(cacheDirectory, version, UnixMilliseconds(validFrom));
    m_writing.Run(WriteEverySecond());
}

void ImmutableFileCache::Require(const CacheKey128& key) const {
    if (key.IsEmpty()) throw std::invalid_argument("Key should not be empty.");
    if (!m_files) throw std::logic_error("Call Initialize() before use.");
}

Task<std::optional<std::string>> ImmutableFileCache::Get(CacheKey128 key) {
    Require(key);
    co_await EnsureBucketRecovered(key.Bucket());
    auto found = m_index.find(key);
    if (found == m_index.end()) co_return std::nullopt;
    if (found->second.data) co_return found->second.data;

    const auto place = found->second.place;
    auto data = co_await m_worker.Run([files = m_files, key, place] { return files->Read(key.Bucket(), place); });
    found = m_index.find(key);
    if (found == m_index.end()) co_return std::nullopt;
    if (data) {
        found->second.data = data;
        co_return data;
    }
    m_logger.Warning("{0} Data file truncated for key {1}, segment {2}. Invalidating.", LogTag, key.ToString(),
                     place.segment);
    m_index.erase(found);
    try {
        co_await m_worker.Run([files = m_files, key] { files->Invalidate(key); });
    } catch (const std::exception& error) {
        m_logger.Error("{0} Failed to invalidate key {1}. {2}", LogTag, key.ToString(), error.what());
    }
    co_return std::nullopt;
}

Task<bool> ImmutableFileCache::Set(CacheKey128 key, std::string data) {
    Require(key);
    co_await EnsureBucketRecovered(key.Bucket());
    if (!m_index.emplace(key, Entry{{}, data}).second) co_return false;
    m_unwritten[key.Bucket()].push_back({key, UnixMilliseconds(m_frame.Clock().UtcNow()), std::move(data)});
    co_return true;
}

Task<> ImmutableFileCache::EnsureBucketRecovered(std::string bucket) {
    if (m_recovered.contains(bucket)) co_return;
    co_await m_recoveries.StartOrJoin(bucket, [this, bucket] { return Recover(bucket); });
}

Task<> ImmutableFileCache::Recover(std::string bucket) {
    try {
        const auto places = co_await m_worker.Run([files = m_files, bucket] { return files->Recover(bucket); });
        for (const auto& [key, place] : places) m_index.emplace(key, Entry{place, std::nullopt});
    } catch (const std::exception& error) {
        m_logger.Error("{0} Failed to read index for bucket '{1}', starting empty. {2}", LogTag, bucket, error.what());
    }
    m_recovered.insert(bucket);
}

Task<> ImmutableFileCache::WriteEverySecond() {
    while (true) {
        co_await m_frame.Seconds(1);
        for (auto& [bucket, entries] : std::exchange(m_unwritten, {})) {
            try {
                co_await m_worker.Run(
                    [files = m_files, name = bucket, written = std::move(entries)] { files->Write(name, written); });
            } catch (const std::exception& error) {
                m_logger.Error("{0} Unexpected error in write consumer, continuing. {1}", LogTag, error.what());
            }
        }
    }
}

}
