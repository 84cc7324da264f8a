#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "Modules/BackendSettings.h"
#include "Platform/Backend/Server.h"

namespace Game::Services::Backend {

enum class TakesTrouble : uint8_t { No, Yes };

// The backend that this run of the game talks to: the one at `url`, or else the one of the settings. If they name none, a
// stand-in runs inside the application and keeps its players in `dataFolder`.
class BackendChoice {
public:
    BackendChoice(const std::string& url, const std::filesystem::path& dataFolder,
                  TakesTrouble takesTrouble = TakesTrouble::No);

    const Velmora::Http::AuthorizedRequestBuilderConfiguration& Configuration() const { return m_configuration; }
    const Velmora::BackendSettings& Settings() const { return m_settings; }
    // On this machine, which takes no network to reach.
    bool IsHere() { return Url().starts_with("http://127.0.0.1") || Url().starts_with("http://localhost"); }
    const std::string& Url() { return m_configuration.Actual()->serverUrl; }

private:
    Velmora::Http::AuthorizedRequestBuilderConfiguration m_configuration;
    Velmora::BackendSettings m_settings;
    std::unique_ptr<Platform::Backend::Server> m_standIn;
};

}
