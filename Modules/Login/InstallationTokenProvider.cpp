#include "Modules/Login/InstallationTokenProvider.h"

#include <charconv>

namespace Velmora::Login {

static constexpr const char* TokenKey = "InstallationTokenKey";
static constexpr const char* InstallDateKey = "install_date";

std::string InstallationTokenProvider::GetToken() {
    if (m_preferences.GetText(TokenKey).empty()) {
        m_logger.Debug("{0} Can't load token from storage with key {1}", Tag, TokenKey);
        Keep(TokenKey, m_device.id);
    }
    return m_preferences.GetText(TokenKey);
}

int64_t InstallationTokenProvider::GetInstallDate() {
    const std::string kept = m_preferences.GetText(InstallDateKey);
    const char* end = kept.data() + kept.size();
    int64_t date = 0;
    if (const auto read = std::from_chars(kept.data(), end, date); read.ec == std::errc() && read.ptr == end) return date;
    date = std::chrono::floor<std::chrono::seconds>(m_clock.UtcNow().time_since_epoch()).count();
    Keep(InstallDateKey, std::to_string(date));
    return date;
}

void InstallationTokenProvider::Keep(const char* key, std::string value) {
    m_preferences.SetText(key, std::move(value));
    if (!m_preferences.Save()) m_logger.Warning("{0} '{1}' could not be saved", Tag, key);
}

}
