/*
 * Reads and writes the parts of a test as separate JSON files in the test's own subfolder. Names()
 * finds the tests that can be played and Load() gathers the parts of one. The record, the
 * configuration and the player data pass through as unparsed text, while the reporter and the
 * ignore lists are parsed here.
 */
#include "Game/Testers/EndToEnd/TestFolder.h"

#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"

namespace Game::Testers::EndToEnd {

namespace fs = std::filesystem;

RECORD_MEMBERS(ReporterData, "Velmora.EndToEnd.ReporterData", reporterFirstName, reporterLastName, reporterEmail)
RECORD_MEMBERS(IgnoringEventData, "Velmora.EndToEnd.IgnoringEventData", eventName, isIgnoreAnalyticsType, parameters)
RECORD_MEMBERS(IgnoringEvents, "Velmora.EndToEnd.IgnoringEvents", ignoringEventsList)
RECORD_MEMBERS(EventsBlackList, "Velmora.EndToEnd.EventsBlackList", ignoringEventsList)

const IgnoringEventData* IgnoringEvents::Find(std::string_view eventName) const {
    // Needs an exact match and returns the first one if a name is listed twice. The pointer leads
    // into the list, so it must not be used after the list has changed.
    const auto found = std::ranges::find(ignoringEventsList, eventName, &IgnoringEventData::eventName);
    return found == ignoringEventsList.end() ? nullptr : &*found;
}

static fs::path FileOf(const fs::path& folder, const std::string& part) { return folder / (part + ".json"); }

// Tells a missing file from a broken one: no text gives an empty optional, but text that cannot be
// read into the record throws with the path in the message.
template <class T>
static std::optional<T> Read(const fs::path& file) {
    const auto text = Engine::Files::Read(file);
    if (!text) return std::nullopt;
    std::optional<T> record(std::in_place);
    if (const auto fault = Engine::OverwriteFromJson(*record, *text))
        throw std::runtime_error(file.string() + ": " + *fault);
    return record;
}

std::vector<std::string> TestFolder::Names() const {
    std::vector<std::string> names;
    std::error_code missing;
    // With the error code, a folder that does not exist gives no entries instead of an exception.
    for (const auto& entry : fs::directory_iterator(m_folder, missing)) {
        // A subfolder without "record.json" is skipped, even if it has other parts such as
        // "playerData.json".
        if (fs::exists(FileOf(entry.path(), "record"))) names.push_back(entry.path().filename().string());
    }
    // The file system gives the entries in no particular order, so sorting keeps the order of the
    // runs stable.
    std::ranges::sort(names);
    return names;
}

RecordingData TestFolder::Load(const std::string& name) const {
    const auto text = [folder = m_folder / name](const char* part) { return Engine::Files::Read(FileOf(folder, part)); };
    RecordingData test{.name = name,
                       .reporterData = Read<ReporterData>(FileOf(m_folder / name, "reporterData")),
                       .record = text("record"),
                       .configs = text("configs"),
                       .playerData = text("playerData"),
                       .ignoringEvents = Read<IgnoringEvents>(FileOf(m_folder / name, "ignoringEvents"))};
    // The test's own list replaces the shared one and is not merged with it. An existing file with
    // an empty list counts too, so a test can opt out of the shared list.
    if (!test.ignoringEvents) test.ignoringEvents = Read<IgnoringEvents>("Assets/Settings/Testers/IgnoringEvents.json");
    return test;
}

EventsBlackList TestFolder::LoadBlackList() {
    return Read<EventsBlackList>("Assets/Settings/Testers/EventsBlackList.json").value_or(EventsBlackList());
}

void TestFolder::Write(const std::string& name, const std::string& part, std::string_view json) const {
    Engine::Files::Write(FileOf(m_folder / name, part), json);
}

}
