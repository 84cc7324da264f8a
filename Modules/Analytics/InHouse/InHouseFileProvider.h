#pragma once

#include <filesystem>
#include <set>

#include "Modules/Analytics/InHouse/InHouseRecords.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Analytics::InHouse {

// Queue of analytics events on the disk, kept until they have been sent. Functions throw if reading or writing fails,
// unless their comment says otherwise.
class InHouseFileProvider {
public:
    InHouseFileProvider(const std::filesystem::path& dataFolder, const InHouseAnalyticsSettings& settings,
                        const Engine::Clock& clock, Logging::ILogger& logger)
        : m_folder(dataFolder / settings.relativeBatchPath), m_settings(settings), m_clock(clock), m_logger(logger) {}

    void Initialize();

    // Writes the events to the disk and removes them from `events`.
    void CacheBatches(std::vector<EventInfo>& events);

    std::vector<EventInfo> LoadEventsFromFile(size_t count) const;

    // Marks these events as sent, so that LoadEventsFromFile skips them. Returns false if the files cannot be
    // changed. A later call tries again.
    bool RemoveBatchFromFile(const std::vector<EventInfo>& sent);

    void DeleteAll();

private:
    void Recover(const std::filesystem::path& temporary) const;
    void RefreshFiles();
    std::filesystem::path AddFile();
    size_t Append(const std::filesystem::path& file, const std::vector<EventInfo>& events) const;
    void RemoveSentEvents(const std::filesystem::path& file);
    void RemoveBefore(std::streamoff place, const std::filesystem::path& file) const;

    const std::filesystem::path m_folder;
    const InHouseAnalyticsSettings& m_settings;
    const Engine::Clock& m_clock;
    Logging::ILogger& m_logger;
    std::vector<std::filesystem::path> m_files;  // oldest first
    std::set<std::string> m_sent;                // ids of sent events that are still on the disk
};

}
