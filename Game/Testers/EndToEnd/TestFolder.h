#pragma once

#include <filesystem>
#include <optional>

#include "Engine/Records/Record.h"

namespace Game::Testers::EndToEnd {

struct ReporterData {
    std::string reporterFirstName = "auto_generated_reporter";
    std::string reporterLastName;
    std::string reporterEmail = "testers@velmoragames.com";
    RECORD(ReporterData);
};

// An event that is not compared, or only in part, when a test is played. For parameters that are not ignored, only the
// name and the type are compared, not the value.
struct IgnoringEventData {
    std::string eventName;
    bool isIgnoreAnalyticsType = true;    // does not compare which analytics services get the event
    std::vector<std::string> parameters;  // the parameters to ignore; if empty, all are ignored
    RECORD(IgnoringEventData);
};

struct IgnoringEvents {
    std::vector<IgnoringEventData> ignoringEventsList;
    RECORD(IgnoringEvents);

    const IgnoringEventData* Find(std::string_view eventName) const;
};

// Events that are not recorded at all. Assets/Settings/Testers has the list.
struct EventsBlackList {
    std::vector<std::string> ignoringEventsList;
    RECORD(EventsBlackList);
};

struct RecordingData {
    std::string name;
    std::optional<ReporterData> reporterData;
    std::optional<std::string> record;      // JSON of a Recording
    std::optional<std::string> configs;     // JSON of the configuration, as the backend sent it
    std::optional<std::string> playerData;  // JSON of the player's save; see PlayerSnapshot.h
    std::optional<IgnoringEvents> ignoringEvents;

    const ReporterData& TryGetReporterData() { return reporterData ? *reporterData : reporterData.emplace(); }
};

// Each test is a subfolder with a file for each part, such as "Buy coins/record.json".
class TestFolder {
public:
    explicit TestFolder(std::filesystem::path folder) : m_folder(std::move(folder)) {}

    const std::filesystem::path& Path() const { return m_folder; }
    // The names of all tests that can be played, sorted.
    std::vector<std::string> Names() const;

    // Parts without a file stay empty. A test without an ignore list gets the one in Assets/Settings/Testers. Throws
    // std::runtime_error if "reporterData.json" or an ignore list is not valid.
    RecordingData Load(const std::string& name) const;
    void WriteRecord(const std::string& name, std::string_view json) const { Write(name, "record", json); }
    void WriteConfigs(const std::string& name, std::string_view json) const { Write(name, "configs", json); }
    void WritePlayerData(const std::string& name, std::string_view json) const { Write(name, "playerData", json); }

    static EventsBlackList LoadBlackList();

private:
    void Write(const std::string& name, const std::string& part, std::string_view json) const;

    std::filesystem::path m_folder;
};

}
