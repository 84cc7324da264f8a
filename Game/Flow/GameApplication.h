#pragma once

#include <filesystem>
#include <functional>
#include <optional>

#include "Engine/Composition/Container.h"
#include "Game/Services/Connections/Backend/BackendChoice.h"
#include "Platform/Ads/MaxStandIn.h"

namespace Engine {
class Application;
}

namespace Game::Flow {

struct GameSettings {
    std::filesystem::path dataFolder;
    std::string backend;   // URL of the backend; if it is empty, BackendChoice selects one
    std::string language;  // a locale code such as "de"; empty: the player's choice
    bool isQuiet = false;  // true: no log output in the terminal
    // The game starts in the level with this index, and most tutorials count as seen.
    std::optional<int32_t> level;
    std::optional<bool> useNewUI;  // no value: the configuration decides
    // How the stand-in ads behave; see DesktopAds.h. Without a value, ads are not shown but count as watched, and
    // purchases need no confirmation.
    std::optional<Platform::MaxStandIn::Supply> ads;
};

// Several games can run in one process if each has its own data folder.
class GameApplication {
public:
    // `change` can replace registered services.
    GameApplication(Engine::Application& engine, const GameSettings& settings,
                    const std::function<void(Engine::Container&)>& change = {});
    ~GameApplication();

    Engine::Container& Services() { return m_container; }

private:
    Services::Backend::BackendChoice m_backend;
    Engine::Container m_container;
    Engine::TaskScope m_start;
};

}
