#include "Game/Services/Connections/Backend/BackendChoice.h"

#include <stdexcept>

#include "Engine/Files/Files.h"

namespace Game::Services::Backend {

static constexpr const char* SettingsFile = "Assets/Settings/Backend.json";

BackendChoice::BackendChoice(const std::string& url, const std::filesystem::path& dataFolder, AllowFaults allowFaults) {
    const std::string settings = Engine::Files::Read(SettingsFile).value_or("");
    const auto fault = Engine::OverwriteFromJson(m_configuration, settings);
    Engine::OverwriteFromJson(m_settings, settings);
    auto* environment = m_configuration.Actual();
    if (fault || !environment) {
        throw std::runtime_error(std::string(SettingsFile) + ": " + fault.value_or("there is no production environment"));
    }
    if (!url.empty()) environment->serverUrl = url;
    if (!environment->serverUrl.empty()) return;

    m_standIn = std::make_unique<Platform::Backend::Server>(
        Platform::Backend::ServerSettings{.gameEndPoint = m_configuration.gameEndPoint,
                                          .secret = environment->secret,
                                          .accounts = dataFolder / "Backend" / "accounts.json",
                                          .configuration = "Assets/Backend/Configuration.json",
                                          .content = "build/default/server",
                                          .webShop = "Assets/Backend/WebShop",
                                          .allowsFaults = allowFaults == AllowFaults::Yes});
    environment->serverUrl = m_standIn->Url();
}

}
