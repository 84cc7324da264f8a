#pragma once

#include "Engine/Files/Preferences.h"
#include "Engine/Frame/Clock.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Device/Device.h"

namespace Velmora::Login {

class InstallationTokenProvider {
public:
    InstallationTokenProvider(Engine::Files::Preferences& preferences, const Platform::Device& device,
                              const Engine::Clock& clock, Logging::ILogger& logger)
        : m_preferences(preferences), m_device(device), m_clock(clock), m_logger(logger) {}

    // The secret that identifies this installation to the backend: the device's id at the first sign-in. Never log it,
    // because it gives access to the player's account.
    std::string GetToken();

    // The time of the first sign-in on this installation, in Unix seconds.
    int64_t GetInstallDate();

private:
    static constexpr const char* Tag = "[InstallationTokenProvider]";

    void Keep(const char* key, std::string value);

    Engine::Files::Preferences& m_preferences;
    const Platform::Device& m_device;
    const Engine::Clock& m_clock;
    Logging::ILogger& m_logger;
};

}
