#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Math/Vector2.h"
#include "Engine/Objects/Object.h"
#include "Engine/Tasks/Cancellation.h"
#include "Engine/Tasks/TaskSource.h"
#include "Game/Core/Entities/GameStateEntity.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"
#include "Game/Services/Interface/Windows/WildJokerSelectionPlayStackData.h"

namespace Game::Board {
class StarterBoosterStartAnimation;
}

namespace Game::Services::Windows {
struct IGameWindowView;
}

// Events that the screens, the level session and the top bar send each other through LayerCommunicatorService.
namespace Game::Services::LayerCommunication {

enum class InvokeSource : int32_t { None, LoseScreen, MainScreen, GameScreen, WinScreen };
enum class CustomGamePlayState : int32_t { WildJokerTutorial, ShowWildJokerTutorial, ResumeGame };
enum class GameplayStartupStep : uint8_t {
    None,
    InGameStreakTutorial,
    WildJokerTutorial,
    LockersTutorial,
    MagnetCardTutorial,
    HammerCardTutorial,
    GoldenCardTutorial,
    PuzzleCardTutorial,
    MagnetPuzzleCardTutorial,
    HammerLockerCardTutorial,
    OrderedCategoryTutorial
};
enum class StartGameFromBoosterSelectionPopupSource : int32_t { MainMenu, WinScreen, WinStreak };
enum class SocialNetworkId : int32_t { Undefined, Apple, Google, Facebook };

// Moves were bought, or given for watching an ad.
struct AddExtraMovesEvent {
    int32_t movesCount = 0;
    std::function<void()> onTaken;  // the open level calls this when it gets the moves
};
// The game has switched to the menu or to a level. The loading screen may still cover it.
struct AfterPopupShowAnimationsEvent {};
// The main screen is about to switch to a level.
struct BeforePopupCloseAnimationsEvent {};
// A booster was given for watching an ad.
struct BoosterCountUpdated {};

// A new cascade event has started, and its bar on the main screen must be updated.
struct CascadeEventBarUpdateEvent {};
// The cascade event's bar must play its reward animations. Then the main screen completes `completionSource`.
struct CascadeEventRewardsTriggeredEvent {
    Engine::TaskSource<> completionSource;
    Engine::CancellationToken cancellationToken;
};
struct CascadeEventUnlockBarEvent {};

// The player has closed a tutorial window, or continues a lost level with a joker (ResumeGame). After a tutorial,
// `state` tells the level's window what to show next: the joker tutorial (ShowWildJokerTutorial), or a hand that points
// at the joker button (WildJokerTutorial).
struct CustomGamePlayUIStateEvent {
    CustomGamePlayState state = CustomGamePlayState::ResumeGame;
    InvokeSource invokeSource = InvokeSource::None;
};
struct GameplayControllerLoseEvent {
    Core::LoseReason reason = Core::LoseReason::None;
    int32_t cardsLeftAmount = 0;
    bool lastMoveWasToHome = false;
};

// While a level is built, its tutorials are collected. Then they are shown one at a time, and the chosen boosters fly
// into the stock. The next four events report that the collection begins, that it is complete, that a tutorial was
// closed, and that the player can begin.
struct GameplayStartupStepsCollectionStartedEvent {
    bool isMagnetEnabled = false;
    bool isHammerEnabled = false;
};
struct GameplayStartupStepsCollectedEvent {};
struct GameplayStartupStepCompletedEvent {
    GameplayStartupStep step = GameplayStartupStep::None;
};
struct GameplayStartupFlowCompletedEvent {};

// The sender needs the window of the level. The window's presenter calls `gameplayWindowView` with it at once.
struct GameWindowView {
    std::function<void(Windows::IGameWindowView&)> gameplayWindowView;
};
struct LevelFailedPopupOpenedEvent {};
struct LevelWinContinued {};
struct LivesCounterRewardFlightEvent {
    bool isInFlight = false;
};
// Not used yet.
struct MetaSceneProgressUpdateEvent {
    int32_t purchased = 0;
    int32_t total = 0;
    std::function<void()> onTransitionCompleted;
    Engine::CancellationToken token;
};
// The player has too few coins, so the shop opens. If `placement` is empty, the last UpdateShopPlacementEvent applies.
struct ShopRequestedEvent {
    std::string placement;
};
// Not used yet.
struct SocialNetworkUnlinked {
    SocialNetworkId socialNetworkId = SocialNetworkId::Undefined;
};
struct StarterBoosterCardAddedToStockEvent {};
struct StarterBoosterStartAnimationViewEvent {
    Board::StarterBoosterStartAnimation* view = nullptr;
    Engine::Vector2 stock;  // world position to which the cards fly
};
struct StartGameFromBoosterSelectionPopupEvent {
    StartGameFromBoosterSelectionPopupSource source = StartGameFromBoosterSelectionPopupSource::MainMenu;
};
// The player has opened a screen or returned to it. The coin counter remembers `invokeSource` and passes it to the shop
// window that it opens. The shop window sends the same value again when it closes.
struct UpdateHoodStateEvent {
    InvokeSource invokeSource = InvokeSource::None;
};
// Coins start to fly to their counter, or have arrived.
struct UpdateParticleStateEvent {
    bool activate = false;
};
struct UpdatePlayButtonStateEvent {};
enum class PuzzleLayerEventType : int32_t {
    UpdateCurrencyAmount,
    ArtworkUnlocked,
    ArtworkCompleted,
    PuzzleGalleryExit,
    SystemInitialized
};
struct PuzzleEventLayerEvent {
    PuzzleLayerEventType eventType = PuzzleLayerEventType::UpdateCurrencyAmount;
};
// Sets the placement from which the shop opens next, for analytics.
struct UpdateShopPlacementEvent {
    std::string placement;
};

// The player chooses a stack for the joker. Sent when the choice begins, when a stack was pressed, and when the choice
// is cancelled.
struct WildJokerSelectionPopupUpdateEvent {
    bool popupActive = false;
    bool stackPressed = false;
    int32_t stackIndex = 0;
    // The level calls this when the choice begins, with the parent of its stacks and the stacks to choose from.
    std::function<void(Engine::Object& playStacks, const std::vector<Windows::WildJokerSelectionPlayStackData>&)>
        onPopupActive;
};

}
