#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Engine/Tasks/TaskSource.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/SceneControllers/SceneController.h"

// Some events have a game of their own, which takes the whole screen and is a state of the application.
namespace Game::Session {

struct MiniGameContext {
    std::string activeMiniGameId;                     // empty while there is none
    std::optional<Engine::TaskSource<>> exitAwaiter;  // completed when the player leaves
    Engine::Object* container = nullptr;              // below which the game builds its scene
};

// What an event does in its game. It is initialized under the loading screen, and ready when that has gone.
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

// A game that sends its player into a level, and wants him back afterwards.
class IMiniGameResumeSource {
public:
    virtual ~IMiniGameResumeSource() = default;
    virtual bool HasPending() const = 0;
    virtual std::string MiniGameId() const = 0;
    virtual void OnResume() = 0;
};

// By this, an event opens and ends its game.
class MiniGameService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    MiniGameContext& Context() { return m_context; }
    // The player is in this game, or on the way there.
    bool IsPlayed(std::string_view miniGameId) const { return m_context.activeMiniGameId == miniGameId; }
    void PrepareMiniGame(std::string miniGameId) { m_context.activeMiniGameId = std::move(miniGameId); }
    void LaunchMiniGame(std::string miniGameId);
    void ExitMiniGame(std::string_view miniGameId);
    // The game that the player comes back to from a level, which then knows it.
    bool TryResume();

private:
    MiniGameContext m_context;
};

class MiniGameControllerBehaviour : public Velmora::SceneControllers::BaseControllerBehaviour {
public:
    RECORD(MiniGameControllerBehaviour);
};

// Runs the game that was asked for.
class MiniGameController : public Velmora::SceneControllers::BaseLogicController<MiniGameControllerBehaviour>,
                           Engine::ServiceUser {
public:
    explicit MiniGameController(Engine::Container& services);
    // Throws if there is no such game.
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
