#pragma once

#include <filesystem>
#include <set>

#include "Modules/Analytics/InHouse/InHouseRecords.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Analytics::InHouse {

// Keeps events on the disk until they have been sent. A few files are one queue: what comes goes to the end of the newest, and
// what is sent is cut from the front of the oldest. What the disk refuses is thrown.
class InHouseFileProvider {
public:
    InHouseFileProvider(const std::filesystem::path& dataFolder, const InHouseAnalyticsSettings& settings,
                        const Engine::Clock& clock, Logging::ILogger& logger)
        : m_folder(dataFolder / settings.relativeBatchPath), m_settings(settings), m_clock(clock), m_logger(logger) {}

    // Finds what is there from before, also if the game ended while it was writing.
    void Initialize();

    // Takes the events that are on the disk out of the list. If the files are full, the oldest one goes.
    void CacheBatches(std::vector<EventInfo>& events);

    // The oldest ones that are still to be sent.
    std::vector<EventInfo> LoadEventsFromFile(size_t count) const;

    // Cuts what has been sent, and what nobody can read, from the front. False if the disk refuses: it is remembered, so that
    // nothing is sent twice, and cut another time.
    bool RemoveBatchFromFile(const std::vector<EventInfo>& sent);

    void DeleteAll();

private:
    void Recover(const std::filesystem::path& temporary) const;
    void RefreshFiles();
    std::filesystem::path AddFile();
    size_t Append(const std::filesystem::path& file, const std::vector<EventInfo>& events) const;
    void CutFront(const std::filesystem::path& file);
    void KeepFrom(std::streamoff place, const std::filesystem::path& file) const;

    const std::filesystem::path m_folder;
    const InHouseAnalyticsSettings& m_settings;
    const Engine::Clock& m_clock;
    Logging::ILogger& m_logger;
    std::vector<std::filesystem::path> m_files;  // the oldest first
    std::set<std::string> m_sent;                // by their ids, as long as they are still on the disk
};

}
