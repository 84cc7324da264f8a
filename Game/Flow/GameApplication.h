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
    std::string backend;   // the address of one; otherwise that of the settings, or one inside the program
    std::string language;  // a locale code such as "de"; empty: what the player has chosen
    bool isQuiet = false;  // nothing is written to the terminal
    // The player goes straight into this level. See StartLevel.
    std::optional<int32_t> level;
    std::optional<bool> useNewUI;
    // Advertisements take their time, and have their rules; see DesktopAds.h. Without it they are over at once.
    std::optional<Platform::MaxStandIn::Supply> ads;
};

// One game, from its logo on. Several may run side by side, each with a folder of its own.
class GameApplication {
public:
    // `change` puts services in the place of others.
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
