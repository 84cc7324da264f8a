#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "Modules/BackendSettings.h"
#include "Platform/Backend/Server.h"

namespace Game::Services::Backend {

enum class AllowFaults : uint8_t { No, Yes };

// Selects the backend for this run of the game: `url`, or the URL in the settings if `url` is empty. If both are empty,
// a stand-in for the backend runs inside the application and stores the players' accounts in `dataFolder`. With
// `AllowFaults::Yes`, testers can make the stand-in fail; see Platform::Backend::Server.
class BackendChoice {
public:
    BackendChoice(const std::string& url, const std::filesystem::path& dataFolder,
                  AllowFaults allowFaults = AllowFaults::No);

    const Velmora::Http::AuthorizedRequestBuilderConfiguration& Configuration() const { return m_configuration; }
    const Velmora::BackendSettings& Settings() const { return m_settings; }
    bool IsLocal() { return Url().starts_with("http://127.0.0.1") || Url().starts_with("http://localhost"); }
    const std::string& Url() { return m_configuration.Actual()->serverUrl; }

private:
    Velmora::Http::AuthorizedRequestBuilderConfiguration m_configuration;
    Velmora::BackendSettings m_settings;
    std::unique_ptr<Platform::Backend::Server> m_standIn;
};

}
