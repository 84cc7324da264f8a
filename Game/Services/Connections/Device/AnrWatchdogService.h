#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Modules/Watchdog/AnrWatchdog.h"

namespace Game::Services::Device {

// Starts the watchdog that notices when the application does not respond. During the boot, the configuration is not
// loaded yet, so the cached settings of the last run are used.
class AnrWatchdogService {
public:
    AnrWatchdogService(const Configuration::AnrWatchdogConfig& config, Velmora::Watchdog::AnrWatchdog& watchdog,
                       Storage::PlayerPrefsStorage& storage, Velmora::Logging::ILogger& logger);

    void TryEarlyStartFromCache();
    void TryStartRemote();

private:
    void Restart(const Configuration::AnrWatchdogConfig& config);

    const Configuration::AnrWatchdogConfig& m_config;
    Velmora::Watchdog::AnrWatchdog& m_watchdog;
    Storage::PlayerPrefsStorage& m_storage;
    Velmora::Logging::ILogger& m_logger;
    std::optional<Configuration::AnrWatchdogConfig> m_activeConfig;
};

}
