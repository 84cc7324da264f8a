#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Session/Coordinators/CascadeEventsHook.h"
#include "Game/Session/LevelObservation.h"
#include "Game/Session/PlayedLevel.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"
#include "Modules/SceneControllers/SceneController.h"

namespace Game::Session {

namespace GameControllersId {
inline constexpr const char* GameplayMain = "GameplayMain";
inline constexpr const char* GameplayMainNewUi = "GameplayMainNewUi";
inline constexpr const char* MiniGame = "MiniGame";
}

class GameplayControllerBehaviour : public Velmora::SceneControllers::BaseControllerBehaviour {
public:
    RECORD(GameplayControllerBehaviour);
};

// Launches one level after another, and handles the requests of the windows: pause, restart, next level, home.
class GameGameplayController : public Velmora::SceneControllers::BaseLogicController<GameplayControllerBehaviour>,
                               public Velmora::Lifecycle::IApplicationEventsListener,
                               Engine::ServiceUser {
public:
    explicit GameGameplayController(Engine::Container& services);

    void Initialize() override;
    // Starts to launch the first level, but doesn't wait for it.
    Engine::Task<> Load() override;
    Engine::Task<> Hide() override;

    Engine::Task<> OnPause(bool isPaused) override;
    Engine::Task<> OnFocus(bool hasFocus) override;

private:
    using State = Services::Levels::GameplayState;

    void HandleRequest(const Services::Levels::GameplayUIStateEvent& wish);
    void HandlePause();
    void HandleNextLevel();
    void HandleTryAgain(Services::Levels::TriggerSource source);
    void HandleHome(Services::Levels::TriggerSource source);
    void HandleWin();

    void Launch(Attempt attempt);
    void KeepLoadingScreen();
    Engine::Task<> LaunchAsync(Attempt attempt);
    void Play(LevelLaunchPlan plan);
    void ShowLivesIntroduction();
    void MarkFailedAndFlush();
    void OnForeground(bool isInForeground);
    void Save(Core::SaveOption option);
    void ResumePauseSource() { m_activity.Resume("Pause"); }

    template <class Event>
    void SubscribeTo(std::function<void(const Event&)> answer) {
        m_subscriptions.push_back(m_layers.Subscribe<Event>(std::move(answer)));
    }

    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
    Services::Time::InactivityService& m_activity = Get();
    LevelObservation& m_observation = Get();
    LevelLifecycleService& m_lifecycle = Get();
    LevelBootstrapper& m_bootstrapper = Get();
    StarterBoosterConsumer& m_starterBoosters = Get();
    Coordinators::CascadeEventsHook& m_cascadeEvents = Get();

    Services::Windows::IGameWindowView* m_window = nullptr;
    std::unique_ptr<PlayedLevel> m_level;
    std::vector<Engine::Subscription> m_subscriptions;
    // Destroying this action releases the loading screen.
    std::optional<Engine::DisposableAction> m_cover;
    Engine::TaskSource<> m_uncovered;  // completed when the loading screen is gone
    std::optional<Engine::TaskScope> m_launch;
};

}
