#pragma once

#include "Engine/Composition/Container.h"
#include "Game/Gallery/Gallery.h"
#include "Modules/Windows/AnyPayload.h"
#include "Modules/Windows/WindowId.h"

namespace Game::Gallery {

// A game without a game: every window can be opened by itself, over stand-ins for whatever it asks for.
class WindowStage {
public:
    // `change` puts services in the place of others.
    explicit WindowStage(Engine::Application& application, const std::function<void(Engine::Container&)>& change = {});
    ~WindowStage();

    // Opens it as others would, in the look that its id names. Without a payload it has one as it is by itself.
    void Open(const Velmora::Windows::WindowRegistrationId& id, Velmora::Windows::AnyPayload payload = {});

    Engine::Container& Services();
    // What went wrong, and what the log warns of.
    const std::vector<std::string>& Problems() const;

private:
    struct Game;
    std::unique_ptr<Game> m_game;
};

// "Window/SettingsWindow", and with "_NewUi" at its end the same in the new look.
std::vector<Scene> WindowScenes(Engine::Application& application);

}
