#pragma once

#include <stdexcept>

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/Signal.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskSource.h"
#include "Game/Services/Connections/Analytics/Senders/LevelAnalytics.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::Configuration {
struct PopupsConfig;
}

namespace Game::Session {

// Whether the player returns to the main screen after each level.
class MainFlowAvailabilityService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    bool IsEnabled() const;
};

enum class StartupPopupCategory : int32_t { Reward, Offer, Feature };
enum class PopupShowResult : int32_t { Skip, RemoveAndContinue, Shown, Stop };

// A popup that opens by itself when the player comes to the main screen.
class IFeatureMainFlowPopup {
public:
    virtual ~IFeatureMainFlowPopup() = default;
    // Key of the popup's priority in the configuration.
    virtual std::string_view Id() const = 0;
    virtual StartupPopupCategory Category() const = 0;
    // May be called several times before `ShowAsync`.
    virtual Engine::Task<bool> NeedShowAsync() = 0;
    // Ends when the player closes the popup. Only `Shown` counts towards the configured number of popups. After `Stop`,
    // no other popup follows, for example because a level starts.
    virtual Engine::Task<PopupShowResult> ShowAsync() = 0;
};

// Shows the popups that are due, one after another, up to the configured number.
class MainFlowPopupsOrchestrator : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Sorts the popups. Call it when the configuration has been loaded.
    void Initialize();
    // Adds a popup that is not registered in the container. It must live as long as this service.
    void Enqueue(IFeatureMainFlowPopup& popup) {
        m_popups.push_back(&popup);
        Initialize();
    }
    // Waits `pause` seconds before the first popup, but only if there is one. If the task ends early, because the
    // player leaves the main screen, the open popup stays and no other follows. Returns whether a popup was shown.
    Engine::Task<bool> ShowAsync(double pause = 0);
    Engine::Task<bool> HasPopupsToShow();

private:
    // Returns false if the popup throws, or does not answer within `IsDueTimeout` seconds.
    Engine::Task<bool> IsDue(IFeatureMainFlowPopup& popup);
    Engine::Task<> UntilWindowOpens(std::vector<std::string> openWindows, const Engine::Task<PopupShowResult>& showing);

    static constexpr double IsDueTimeout = 3;
    const Services::Configuration::PopupsConfig& m_liveOpsPopupsConfig = Get();
    std::vector<IFeatureMainFlowPopup*> m_popups = Services().All<IFeatureMainFlowPopup>();
    Engine::ServiceTasks m_showing{Services()};
};

// Lets any window on the main screen start the next level.
struct GameplayNavigator {
    Engine::Signal<Services::Analytics::LevelAnalyticsPlacement> GoToGameplayRequested;
    void RequestGoToGameplay(Services::Analytics::LevelAnalyticsPlacement placement) {
        GoToGameplayRequested.Fire(placement);
    }
};

// Lets the main screen wait until the application has completely entered the menu state.
class MenuStateTransitionAwaiter {
public:
    // Call `Complete` before the next call of this function.
    void Prepare() {
        if (m_arrived && !m_arrived->IsDone()) {
            throw std::logic_error("MenuStateTransitionAwaiter.Prepare called while previous transition is still pending.");
        }
        m_arrived = Engine::TaskSource<>();
    }
    void Complete() {
        if (m_arrived) m_arrived->SetValue();
    }
    Engine::Task<> WaitUntilEndEnterAsync() {
        if (const auto arrived = m_arrived) co_await arrived->Wait();
    }

private:
    std::optional<Engine::TaskSource<>> m_arrived;
};

}
