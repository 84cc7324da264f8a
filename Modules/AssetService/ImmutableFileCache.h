#pragma once

#include <memory>
#include <set>

#include "Engine/Frame/Worker.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Modules/AssetService/CacheFiles.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::AssetService {

// Keeps small things on the device that never change, each under its key. Nobody ever waits for the disk: what is new is
// written once a second, beside the main thread, and what was read stays in memory. Whatever a sudden end of the game cuts
// off is missing the next time, and no more than that.
class ImmutableFileCache {
public:
    ImmutableFileCache(Engine::Frame& frame, Engine::Worker& worker, Logging::ILogger& logger);

    // Once, before anything else. What was written with another version, or before `validFrom`, is forgotten.
    void Initialize(const std::filesystem::path& cacheDirectory, uint16_t version, Engine::UtcTime validFrom);

    // None if there is nothing under the key.
    Engine::Task<std::optional<std::string>> Get(CacheKey128 key);

    // False if there is something under the key already: it stays as it is.
    Engine::Task<bool> Set(CacheKey128 key, std::string data);

private:
    struct Entry {
        CacheFiles::Place place;
        std::optional<std::string> data;  // none until it is first read
    };

    void Require(const CacheKey128& key) const;
    Engine::Task<> EnsureBucketRecovered(std::string bucket);
    Engine::Task<> Recover(std::string bucket);
    Engine::Task<> WriteEverySecond();

    Engine::Frame& m_frame;
    Engine::Worker& m_worker;
    Logging::ILogger& m_logger;

    // Used on the worker, which finishes its work even after this object.
    std::shared_ptr<CacheFiles> m_files;
    std::map<CacheKey128, Entry> m_index;
    std::set<std::string> m_recovered;
    std::map<std::string, std::vector<CacheFiles::Entry>> m_unwritten;
    Engine::SharedTasks<std::string> m_recoveries;
    Engine::TaskScope m_writing;
};

}
