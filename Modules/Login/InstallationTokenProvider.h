#pragma once

#include "Engine/Files/Preferences.h"
#include "Engine/Frame/Clock.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Device/Device.h"

namespace Velmora::Login {

// What this installation remembers of its first start.
class InstallationTokenProvider {
public:
    InstallationTokenProvider(Engine::Files::Preferences& preferences, const Platform::Device& device,
                              const Engine::Clock& clock, Logging::ILogger& logger)
        : m_preferences(preferences), m_device(device), m_clock(clock), m_logger(logger) {}

    // What the installation proves itself with to the backend: the id that the device had at the first sign-in. Whoever
    // knows it can play on as this player, so it is never logged.
    std::string GetToken();

    // When the player first signed in from here, in Unix seconds.
    int64_t GetInstallDate();

private:
    void Keep(const char* key, std::string value);

    Engine::Files::Preferences& m_preferences;
    const Platform::Device& m_device;
    const Engine::Clock& m_clock;
    Logging::ILogger& m_logger;
};

}
