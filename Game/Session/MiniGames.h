#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Engine/Tasks/TaskSource.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/SceneControllers/SceneController.h"

// Some events have a mini-game. It fills the whole screen and is an application state of its own.
namespace Game::Session {

struct MiniGameContext {
    std::string activeMiniGameId;                     // empty if no mini-game is active
    std::optional<Engine::TaskSource<>> exitAwaiter;  // the mini-game completes this to return to the main screen
    Engine::Object* container = nullptr;              // parent of the mini-game's scene
};

// Initialize is called while the loading screen is visible, and OnReadyToShow when it is gone.
class IMiniGameLogicController {
public:
    virtual ~IMiniGameLogicController() = default;
    virtual void OnReadyToShow() {}
    virtual Engine::Task<> Initialize(MiniGameContext& context) = 0;
    virtual Engine::Task<> DeInitialize() = 0;
};

class IMiniGameLauncher {
public:
    virtual ~IMiniGameLauncher() = default;
    virtual std::string MiniGameId() const = 0;
    virtual std::unique_ptr<IMiniGameLogicController> CreateLogicController() = 0;
};

// An event whose mini-game can open instead of the main screen when the player leaves a level.
class IMiniGameResumeSource {
public:
    virtual ~IMiniGameResumeSource() = default;
    virtual bool HasPending() const = 0;
    virtual std::string MiniGameId() const = 0;
    virtual void OnResume() = 0;
};

class MiniGameService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    MiniGameContext& Context() { return m_context; }
    bool IsActive(std::string_view miniGameId) const { return m_context.activeMiniGameId == miniGameId; }
    void PrepareMiniGame(std::string miniGameId) { m_context.activeMiniGameId = std::move(miniGameId); }
    void LaunchMiniGame(std::string miniGameId);
    void ExitMiniGame(std::string_view miniGameId);
    // Call when the player leaves a level. If an event's mini-game should open now, selects it and returns true. The
    // caller must then enter `MiniGameState`.
    bool TryResume();

private:
    MiniGameContext m_context;
};

class MiniGameControllerBehaviour : public Velmora::SceneControllers::BaseControllerBehaviour {
public:
    RECORD(MiniGameControllerBehaviour);
};

class MiniGameController : public Velmora::SceneControllers::BaseLogicController<MiniGameControllerBehaviour>,
                           Engine::ServiceUser {
public:
    explicit MiniGameController(Engine::Container& services);
    Engine::Task<> Load() override;
    void Process() override;
    Engine::Task<> Hide() override;

private:
    Engine::Task<> ShowAsync();

    MiniGameContext& m_context;
    std::unique_ptr<IMiniGameLogicController> m_game;
    Engine::TaskScope m_showing;
};

}
