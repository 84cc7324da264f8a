#include "Platform/Backend/EventLog.h"

#include <fstream>

#include "Engine/Records/RecordJson.h"

namespace Platform::Backend {

namespace {

struct KnownEvent {
    std::string event_uuid;
    RECORD(KnownEvent);
};
RECORD_MEMBERS(KnownEvent, "Platform.Backend.KnownEvent", event_uuid)

}

EventLog::EventLog(std::filesystem::path file) : m_file(std::move(file)) {
    std::ifstream in(m_file);
    for (std::string line; std::getline(in, line);) {
        if (const auto event = Engine::FromJson<KnownEvent>(line)) m_known.insert(event->event_uuid);
    }
}

bool EventLog::Add(const std::string& uuid, std::string_view json) {
    if (!m_known.insert(uuid).second) return false;
    if (m_file.empty()) return true;
    std::error_code error;
    if (std::filesystem::file_size(m_file, error) > LongestFile && !error) {
        std::filesystem::rename(m_file, m_file.string() + ".last", error);
        m_known = {uuid};
    }
    std::ofstream(m_file, std::ios::app) << json << "\n";
    return true;
}

}
