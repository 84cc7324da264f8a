#pragma once

#include "Engine/Composition/Container.h"
#include "Game/Gallery/Gallery.h"
#include "Modules/Windows/AnyPayload.h"
#include "Modules/Windows/WindowId.h"

namespace Game::Gallery {

// Opens any window of the game without the rest of the game. Some services are stand-ins; see InstallStandIns.
class WindowStage {
public:
    // `change` can replace registered services.
    explicit WindowStage(Engine::Application& application, const std::function<void(Engine::Container&)>& change = {});
    ~WindowStage();

    // Ids that end in "_NewUi" open the window in the new look. Some windows get a sample payload if none is given.
    void Open(const Velmora::Windows::WindowRegistrationId& id, Velmora::Windows::AnyPayload payload = {});

    Engine::Container& Services();
    // All errors and warnings so far.
    const std::vector<std::string>& Problems() const;

private:
    struct Game;
    std::unique_ptr<Game> m_game;
};

// Opens the stage in the classic look.
std::shared_ptr<WindowStage> MakeStage(Engine::Application& application);

std::vector<Scene> WindowScenes(Engine::Application& application);

}
