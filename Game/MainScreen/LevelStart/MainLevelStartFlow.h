#pragma once

#include "Engine/Events/EventBinder.h"
#include "Game/MainScreen/LevelStart/ILevelStartStep.h"
#include "Game/Services/Connections/Analytics/Senders/LevelAnalytics.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"

namespace Game::MainScreen {

using Services::Analytics::LevelAnalyticsPlacement;

class IMainLevelStartContext {
public:
    virtual ~IMainLevelStartContext() = default;
    virtual bool HasLevelSave() const = 0;
    virtual bool IsContinueGame() const = 0;
    virtual void HideUi() = 0;
    // Cancels the entry flow, which shows rewards and popups when the main screen opens.
    virtual void CancelMainFlow() = 0;
    // Asks the game to leave the main screen and to open the level. Must be called last, because the screen may be
    // destroyed during this call.
    virtual void CompletePlay() = 0;
};

// Starts the next level when the player presses "Play" or a window requests it.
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
