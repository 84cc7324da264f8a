#pragma once

#include <memory>
#include <set>

#include "Engine/Frame/Worker.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Modules/AssetService/CacheFiles.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::AssetService {

// A cache on the disk for small data that never changes, each entry under its key.
class ImmutableFileCache {
public:
    ImmutableFileCache(Engine::Frame& frame, Engine::Worker& worker, Logging::ILogger& logger);

    // Entries with another version, or written before `validFrom`, are dropped.
    void Initialize(const std::filesystem::path& cacheDirectory, uint16_t version, Engine::UtcTime validFrom);

    Engine::Task<std::optional<std::string>> Get(CacheKey128 key);

    // Returns false and keeps the old data if the key already has an entry.
    Engine::Task<bool> Set(CacheKey128 key, std::string data);

private:
    static constexpr std::string_view LogTag = "[ImmutableFileCache]";

    struct Entry {
        CacheFiles::Place place;
        std::optional<std::string> data;  // nullopt until it is first read
    };

    void Require(const CacheKey128& key) const;
    Engine::Task<> EnsureBucketRecovered(std::string bucket);
    Engine::Task<> Recover(std::string bucket);
    Engine::Task<> WriteEverySecond();

    Engine::Frame& m_frame;
    Engine::Worker& m_worker;
    Logging::ILogger& m_logger;

    // Shared with the worker, which may still use it after this object has been destroyed.
    std::shared_ptr<CacheFiles> m_files;
    std::map<CacheKey128, Entry> m_index;
    std::set<std::string> m_recovered;
    std::map<std::string, std::vector<CacheFiles::Entry>> m_unwritten;
    Engine::SharedTasks<std::string> m_recoveries;
    Engine::TaskScope m_writing;
};

}
