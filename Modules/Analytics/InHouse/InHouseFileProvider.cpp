#include "Modules/Analytics/InHouse/InHouseFileProvider.h"

#include <algorithm>
#include <fstream>

#include "Engine/Records/RecordJson.h"
#include "Modules/Utils/TimeText.h"

namespace Velmora::Analytics::InHouse {

namespace fs = std::filesystem;

static constexpr std::string_view Prefix = "eventbatch_", Suffix = ".evb", TemporarySuffix = "_temp.tmp";

static bool IsBatchFile(const fs::path& file) {
    const std::string name = file.filename().string();
    return name.starts_with(Prefix) && name.ends_with(Suffix);
}

[[noreturn]] static void Refuse(const char* what, const fs::path& file) {
    throw fs::filesystem_error(what, file, std::make_error_code(std::errc::io_error));
}

void InHouseFileProvider::Initialize() {
    fs::create_directories(m_folder);
    std::vector<fs::path> temporary;
    for (const auto& entry : fs::directory_iterator(m_folder)) {
        if (entry.path().string().ends_with(TemporarySuffix)) temporary.push_back(entry.path());
    }
    for (const fs::path& file : temporary) {
        try {
            Recover(file);
        } catch (const std::exception& error) {
            m_logger.Error(error, "[InHouseFileProvider] Could not recover '{0}'", file.filename().string());
        }
    }
    RefreshFiles();
}

// If the game ended while it was rewriting a file, a temporary file is left.
void InHouseFileProvider::Recover(const fs::path& temporary) const {
    const std::string name = temporary.string();
    const fs::path target = name.substr(0, name.size() - TemporarySuffix.size());
    if (!IsBatchFile(target)) {
        m_logger.Warning("[InHouseFileProvider] Ignored '{0}', which is not an event file", temporary.filename().string());
    } else if (fs::exists(target) || fs::is_empty(temporary)) {
        fs::remove(temporary);
    } else {
        fs::rename(temporary, target);
    }
}

void InHouseFileProvider::DeleteAll() {
    fs::remove_all(m_folder);
    m_files.clear();
    m_sent.clear();
}

void InHouseFileProvider::RefreshFiles() {
    m_files.clear();
    for (const auto& entry : fs::directory_iterator(m_folder)) {
        if (IsBatchFile(entry.path())) m_files.push_back(entry.path());
    }
    std::ranges::sort(m_files);
}

fs::path InHouseFileProvider::AddFile() {
    while (!m_files.empty() && m_files.size() >= static_cast<size_t>(std::max(m_settings.maxBatchCount, 1))) {
        m_logger.Warning("[InHouseFileProvider] Too many files: '{0}' is deleted unsent", m_files[0].filename().string());
        fs::remove(m_files[0]);
        m_files.erase(m_files.begin());
    }
    const Engine::UtcTime now = m_clock.UtcNow();
    std::string name = std::string(Prefix) + Utils::WriteTime(now, "%Y_%m_%d_T_%H_%M_%S_") + Utils::WriteFraction(now, 3);
    // If the clock was set back, the new name begins with the name of the newest file, so that the new file still sorts
    // last.
    if (!m_files.empty() && m_files.back().stem() >= name) name = m_files.back().stem().string();
    return m_files.emplace_back(m_folder / (name + "_0" + std::string(Suffix)));
}

void InHouseFileProvider::CacheBatches(std::vector<EventInfo>& events) {
    const auto keep = [&](const fs::path& file) {
        events.erase(events.begin(), events.begin() + static_cast<std::ptrdiff_t>(Append(file, events)));
    };
    if (events.empty()) return;
    if (!m_files.empty()) keep(m_files.back());
    while (!events.empty()) keep(AddFile());
}

// False if the game ended while it was writing a line.
static bool EndsWithLine(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    in.seekg(-1, std::ios::end);
    return in.get() == '\n';
}

// An empty file takes at least one event, however long the event is.
size_t InHouseFileProvider::Append(const fs::path& file, const std::vector<EventInfo>& events) const {
    std::error_code isNew;
    const uintmax_t size = fs::file_size(file, isNew);
    const size_t before = isNew ? 0 : size;
    const auto limit = static_cast<size_t>(std::max(m_settings.maxBatchSizeBytes, 1));
    std::string lines;
    size_t count = 0;
    for (const EventInfo& event : events) {
        if (before + lines.size() >= limit) break;
        const std::string line = Engine::ToJson(event) + "\n";
        if (before + lines.size() > 0 && before + lines.size() + line.size() > limit) break;
        lines += line;
        ++count;
    }
    if (count == 0) return 0;
    if (before > 0 && !EndsWithLine(file)) lines.insert(0, 1, '\n');
    std::ofstream out(file, std::ios::binary | std::ios::app);
    out << lines << std::flush;
    if (!out) {
        std::error_code ignored;
        fs::resize_file(file, before, ignored);
        Refuse("cannot write events", file);
    }
    return count;
}

static std::optional<EventInfo> ReadLine(const std::string& line) {
    auto event = Engine::FromJson<EventInfo>(line);
    if (!event || event->eventName.empty() || event->uuid.empty()) return std::nullopt;
    return event;
}

static bool HasFailed(const std::ifstream& in, const fs::path& file) {
    return in.bad() || (!in.is_open() && fs::exists(file));
}

std::vector<EventInfo> InHouseFileProvider::LoadEventsFromFile(size_t count) const {
    std::vector<EventInfo> events;
    std::string line;
    for (const fs::path& file : m_files) {
        std::ifstream in(file, std::ios::binary);
        while (events.size() < count && std::getline(in, line)) {
            auto event = ReadLine(line);
            if (event && !m_sent.contains(event->uuid)) events.push_back(std::move(*event));
        }
        if (HasFailed(in, file)) Refuse("cannot read events", file);
    }
    return events;
}

bool InHouseFileProvider::RemoveBatchFromFile(const std::vector<EventInfo>& sent) {
    for (const EventInfo& event : sent) m_sent.insert(event.uuid);
    try {
        while (!m_files.empty()) {
            RemoveSentEvents(m_files[0]);
            if (fs::exists(m_files[0])) return true;
            m_files.erase(m_files.begin());
        }
        return true;
    } catch (const std::exception& error) {
        m_logger.Error(error, "[InHouseFileProvider] Could not remove sent events from the disk");
        return false;
    }
}

// Removes sent and unreadable events from the front of the file.
void InHouseFileProvider::RemoveSentEvents(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    std::vector<std::string> cut;
    std::streamoff rest = 0;
    for (std::string line;;) {
        if (!std::getline(in, line)) {
            if (HasFailed(in, file)) Refuse("cannot read events", file);
            fs::remove(file);
            break;
        }
        const auto event = ReadLine(line);
        if (event && !m_sent.contains(event->uuid)) {
            if (rest > 0) RemoveBefore(rest, file);
            break;
        }
        if (event) cut.push_back(event->uuid);
        rest = in.tellg();
    }
    for (const std::string& uuid : cut) m_sent.erase(uuid);
}

void InHouseFileProvider::RemoveBefore(std::streamoff place, const fs::path& file) const {
    std::ifstream in(file, std::ios::binary);
    in.seekg(place);
    const fs::path temporary = file.string() + std::string(TemporarySuffix);
    std::ofstream out(temporary, std::ios::binary | std::ios::trunc);
    out << in.rdbuf() << std::flush;
    if (!out) {
        std::error_code ignored;
        fs::remove(temporary, ignored);
        Refuse("cannot remove sent events", file);
    }
    fs::rename(temporary, file);
}

}
