#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Modules/Watchdog/AnrWatchdog.h"

namespace Game::Services::Device {

// Starts the watchdog as the configuration wants it. The configuration is only there after the boot, but the boot can hang
// as well: so until then the settings of last time hold.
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
    std::optional<Configuration::AnrWatchdogConfig> m_inForce;
};

}
