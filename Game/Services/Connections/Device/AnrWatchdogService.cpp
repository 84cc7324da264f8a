#include "Game/Services/Connections/Device/AnrWatchdogService.h"

namespace Game::Services::Device {

using Configuration::AnrWatchdogConfig;

static constexpr const char* CacheKey = "AnrWatchdogConfigCache";

AnrWatchdogService::AnrWatchdogService(const AnrWatchdogConfig& config, Velmora::Watchdog::AnrWatchdog& watchdog,
                                       Storage::PlayerPrefsStorage& storage, Velmora::Logging::ILogger& logger)
    : m_config(config), m_watchdog(watchdog), m_storage(storage), m_logger(logger) {}

void AnrWatchdogService::TryEarlyStartFromCache() {
    if (const auto cached = m_storage.Load<AnrWatchdogConfig>(CacheKey)) {
        Restart(*cached);
    } else {
        m_logger.Debug("[ANR Watchdog] No settings found in cache");
    }
}

void AnrWatchdogService::TryStartRemote() {
    if (m_activeConfig == m_config) return;
    m_storage.Save(CacheKey, m_config);
    Restart(m_config);
}

void AnrWatchdogService::Restart(const AnrWatchdogConfig& config) {
    m_activeConfig = config;
    m_watchdog.Stop();
    if (config.enabled) {
        m_watchdog.Start({.timeoutSeconds = static_cast<double>(config.timeoutSeconds),
                          .resumeGraceSeconds = static_cast<double>(config.resumeGraceSeconds),
                          .crashOnAnr = config.crashOnAnr});
    } else {
        m_logger.Debug("[ANR Watchdog] Is disabled");
    }
}

}
