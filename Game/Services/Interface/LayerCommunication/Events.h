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

// What the screens, the level session and the top bar tell each other through LayerCommunicatorService, without knowing who
// listens. Each comment says when it is sent.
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

// Moves were bought, or given for an advertisement.
struct AddExtraMovesEvent {
    int32_t movesCount = 0;
    std::function<void()> onTaken;  // called by the level that gets them, if one is played
};
// The menu or a level has arrived.
struct AfterPopupShowAnimationsEvent {};
// The main screen hands over to a level.
struct BeforePopupCloseAnimationsEvent {};
// A booster was given for an advertisement.
struct BoosterCountUpdated {};

// A new event with tokens has begun; its bar on the main screen shows it.
struct CascadeEventBarUpdateEvent {};
// The bar shall play its rewards, and complete the source when it has.
struct CascadeEventRewardsTriggeredEvent {
    Engine::TaskSource<> completionSource;
    Engine::CancellationToken cancellationToken;
};
struct CascadeEventUnlockBarEvent {};

// The joker was explained or bought: the level goes on.
struct CustomGamePlayUIStateEvent {
    CustomGamePlayState state = CustomGamePlayState::ResumeGame;
    InvokeSource invokeSource = InvokeSource::None;
};
// The level is lost.
struct GameplayControllerLoseEvent {
    Core::LoseReason reason = Core::LoseReason::None;
    int32_t cardsLeftAmount = 0;
    bool lastMoveWasToHome = false;
};

// What is shown before a level can be played: the steps are collected, then each is completed, then all are.
struct GameplayStartupStepsCollectionStartedEvent {
    bool isMagnetEnabled = false;
    bool isHammerEnabled = false;
};
struct GameplayStartupStepsCollectedEvent {};
struct GameplayStartupStepCompletedEvent {
    GameplayStartupStep step = GameplayStartupStep::None;
};
struct GameplayStartupFlowCompletedEvent {};

// The level session asks for the window around the level.
struct GameWindowView {
    std::function<void(Windows::IGameWindowView&)> gameplayWindowView;
};
struct LevelFailedPopupOpenedEvent {};
// The player goes on from a won level.
struct LevelWinContinued {};
// Lives begin to fly to their counter, or have landed.
struct LivesCounterRewardFlightEvent {
    bool isInFlight = false;
};
struct MetaSceneProgressUpdateEvent {
    int32_t purchased = 0;
    int32_t total = 0;
    std::function<void()> onTransitionCompleted;
    Engine::CancellationToken token;
};
// Something cannot be paid. Without a placement the shop takes the one it had.
struct ShopRequestedEvent {
    std::string placement;
};
struct SocialNetworkUnlinked {
    SocialNetworkId socialNetworkId = SocialNetworkId::Undefined;
};
// The card of a chosen booster has reached the stock.
struct StarterBoosterCardAddedToStockEvent {};
struct StarterBoosterStartAnimationViewEvent {
    Board::StarterBoosterStartAnimation* view = nullptr;
    Engine::Vector2 stock;  // where they fly to, in the world
};
// The player starts the level in the window where boosters are chosen.
struct StartGameFromBoosterSelectionPopupEvent {
    StartGameFromBoosterSelectionPopupSource source = StartGameFromBoosterSelectionPopupSource::MainMenu;
};
// The top bar shall look as this screen needs it.
struct UpdateHoodStateEvent {
    InvokeSource invokeSource = InvokeSource::None;
};
// Coins begin to fly to their counter, or have landed.
struct UpdateParticleStateEvent {
    bool activate = false;
};
// Another language was chosen.
struct UpdatePlayButtonStateEvent {};
// Something has happened in the event of the puzzles.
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
// From where the shop opens next, for analytics.
struct UpdateShopPlacementEvent {
    std::string placement;
};

// The player chooses the stack for a joker: it begins, ends with a stack, or is given up.
struct WildJokerSelectionPopupUpdateEvent {
    bool popupActive = false;
    bool stackPressed = false;
    int32_t stackIndex = 0;
    // The board answers with the object that holds its stacks, and those that can be chosen.
    std::function<void(Engine::Object& playStacks, const std::vector<Windows::WildJokerSelectionPlayStackData>&)>
        onPopupActive;
};

}
