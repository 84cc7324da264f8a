#pragma once

#include <filesystem>
#include <optional>

#include "Engine/Records/Record.h"

namespace Game::Testers::EndToEnd {

// Who reports a test.
struct ReporterData {
    std::string reporterFirstName = "auto_generated_reporter";
    std::string reporterLastName;
    std::string reporterEmail = "testers@velmoragames.com";
    RECORD(ReporterData);
};

// An event that is not compared when a test is played, or not in all of its values.
struct IgnoringEventData {
    std::string eventName;
    bool isIgnoreAnalyticsType = true;    // nor for whom it is meant
    std::vector<std::string> parameters;  // none: whatever it says
    RECORD(IgnoringEventData);
};

struct IgnoringEvents {
    std::vector<IgnoringEventData> ignoringEventsList;
    RECORD(IgnoringEvents);

    // Null if the event is to be compared as a whole.
    const IgnoringEventData* Find(std::string_view eventName) const;
};

// Events that are not recorded at all.
struct EventsBlackList {
    std::vector<std::string> ignoringEventsList;
    RECORD(EventsBlackList);
};

// A test: what somebody has done, and the game as it was before.
struct RecordingData {
    std::string name;
    std::optional<ReporterData> reporterData;
    std::optional<std::string> record;      // a Recording
    std::optional<std::string> configs;     // as the backend has sent it
    std::optional<std::string> playerData;  // a UserData_E2E
    std::optional<IgnoringEvents> ignoringEvents;

    const ReporterData& TryGetReporterData() { return reporterData ? *reporterData : reporterData.emplace(); }
};

// All tests of a tester: a folder for each, in which every part of it is a file, such as "Buy coins/record.json". What holds
// for those that have no "ignoringEvents.json" of their own, and what nobody records, is in Assets/Settings/Testers.
class TestFolder {
public:
    explicit TestFolder(std::filesystem::path folder) : m_folder(std::move(folder)) {}

    const std::filesystem::path& Path() const { return m_folder; }
    // Of those that can be played, by the alphabet.
    std::vector<std::string> Names() const;

    // Parts that are not there are absent. Throws a std::runtime_error for those that are no JSON.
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
