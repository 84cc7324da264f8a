#pragma once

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

// How the game goes on after a level: from one to the next, or by the main screen, which shows what is new.
namespace Game::Session {

// Whether the player comes home after each level. It begins with a certain one.
class MainFlowAvailabilityService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    bool IsEnabled() const;
};

enum class StartupPopupCategory : int32_t { Reward, Offer, Feature };
enum class PopupShowResult : int32_t { Skip, RemoveAndContinue, Shown, Stop };

// A window that comes by itself when the player comes to the main screen.
class IFeatureMainFlowPopup {
public:
    virtual ~IFeatureMainFlowPopup() = default;
    // By which configuration knows its place.
    virtual std::string_view Id() const = 0;
    virtual StartupPopupCategory Category() const = 0;
    // Asked right before each showing, too.
    virtual Engine::Task<bool> NeedShowAsync() = 0;
    // Ends when the player is done with it.
    virtual Engine::Task<PopupShowResult> ShowAsync() = 0;
};

// Shows those that are due, one after another, and never more than configuration allows.
class MainFlowPopupsOrchestrator : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Puts them in their order, when configuration is there.
    void Initialize();
    // The first one comes after a pause of so many seconds, for which nobody waits if none is due. When nobody waits any more,
    // the player is elsewhere: the one that is open goes on, and no other follows.
    Engine::Task<> ShowAsync(double pause = 0);
    Engine::Task<bool> HasPopupsToShow();

private:
    // One that fails is not due, and one that does not say within three seconds comes another time.
    Engine::Task<bool> IsDue(IFeatureMainFlowPopup& popup);

    static constexpr double LongestQuestion = 3;
    const Services::Configuration::PopupsConfig& m_liveOpsPopupsConfig = Get();
    std::vector<IFeatureMainFlowPopup*> m_popups = Services().All<IFeatureMainFlowPopup>();
    Engine::ServiceTasks m_showing{Services()};
};

// By this, whatever is open on the main screen leads into a level.
struct GameplayNavigator {
    Engine::Signal<Services::Analytics::LevelAnalyticsPlacement> GoToGameplayRequested;
    void RequestGoToGameplay(Services::Analytics::LevelAnalyticsPlacement placement) {
        GoToGameplayRequested.Fire(placement);
    }
};

// Lets the main screen wait until the menu has arrived.
class MenuStateTransitionAwaiter {
public:
    void Prepare() { m_arrived = Engine::TaskSource<>(); }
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
