#pragma once

#include "Engine/Events/EventBinder.h"
#include "Game/MainScreen/LevelStart/ILevelStartStep.h"
#include "Game/Services/Connections/Analytics/Senders/LevelAnalytics.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"

namespace Game::MainScreen {

using Services::Analytics::LevelAnalyticsPlacement;

// What the way into a level asks of the screen from which it leads.
class IMainLevelStartContext {
public:
    virtual ~IMainLevelStartContext() = default;
    // The player has left the next level in the middle.
    virtual bool HasLevelSave() const = 0;
    virtual bool IsContinueGame() const = 0;
    virtual void HideUi() = 0;
    // Whatever greets the player ends.
    virtual void CancelMainFlow() = 0;
    // The last call: the screen may be gone when it returns.
    virtual void CompletePlay() = 0;
};

// Leads from the main screen into the next level: when "Play" was pressed and every step agrees, or when a window wants it. It
// lives as long as the screen.
class MainLevelStartFlow : Engine::ServiceUser {
public:
    MainLevelStartFlow(Engine::Container& services, IMainLevelStartContext& context);

    Engine::Task<> HandlePlayPressedAsync();
    void GoToGamePlay(LevelAnalyticsPlacement placement = LevelAnalyticsPlacement::Main) {
        GoToGamePlay(placement, OfferBoosters::Yes);
    }

private:
    enum class OfferBoosters : bool { No, Yes };

    void GoToGamePlay(LevelAnalyticsPlacement placement, OfferBoosters offerBoosters);
    void HandleStartGameFromBoosterSelection(Services::LayerCommunication::StartGameFromBoosterSelectionPopupSource source);

    IMainLevelStartContext& m_context;
    Engine::EventBinder m_subscriptions;
};

}
