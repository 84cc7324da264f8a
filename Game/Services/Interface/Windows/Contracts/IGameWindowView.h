#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "Engine/Math/Vector2.h"
#include "Engine/Movement/Tween.h"
#include "Engine/Objects/Object.h"
#include "Engine/Tasks/Cancellation.h"
#include "Engine/Tasks/Task.h"
#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Services/Interface/Windows/Contracts/CoreWindows.h"

namespace Game::Services::Boosters {
enum class BoosterState : int32_t;
}

namespace Game::Services::TopBar {
class HoodCounterView;
}

namespace Game::Services::Windows {

// The part of the screen that is available to the board. The offsets are distances from the lower and upper edge of the
// screen, for a canvas with the height `canvasHeight`. The lower offset is positive, the upper one negative.
struct GameplayWindowParameters {
    float canvasHeight = 1920;
    float gameAreaLowerBorderOffsetY = 0;
    float gameAreaUpperBorderOffsetY = 0;
    // The play stacks must end above this distance from the lower edge, or the booster buttons cover their cards.
    float stackBorderOffsetY = 0;

    bool operator==(const GameplayWindowParameters&) const = default;
};

// Text for the player. A hint disappears after a moment. A tutorial stays until the next text.
enum class Description : uint8_t { Hint, Tutorial };

// One stage of the streak within a level: `slots` good moves in a row are worth `coins`.
struct InGameStreakBar {
    int coins = 0;
    int slots = 0;
    int filled = 0;
};

struct IInGameStreakView {
    virtual ~IInGameStreakView() = default;

    virtual void InitInGameStreakView(const InGameStreakBar& bar) = 0;
    // If the bar is full, it plays an animation and calls `onComplete` at its end. If `isGameWon`, the bar disappears
    // before that call, because no further stage follows.
    virtual void UpdateInGameStreakView(const InGameStreakBar& bar, bool isGameWon, std::function<void()> onComplete) = 0;
    virtual void StopStageCompleteAnimation() = 0;
    virtual void HideInGameStreakInfo() = 0;
    // Call this when the level is over. Cancels pending callbacks.
    virtual void ResetInGameStreakView() = 0;
};

// Data for the animation after a won level: remaining moves become coins, which fly from the moves counter to the coins
// counter.
struct CoinsForMoves {
    TopBar::HoodCounterView* coinsCounter = nullptr;
    int32_t startCoins = 0;
    int32_t moves = 0;
    int32_t coinsPerMove = 0;
    std::function<void()> vibrate;
    std::function<void()> onCoinLanded;
};

struct IMovesToCoinsAnimationView {
    virtual ~IMovesToCoinsAnimationView() = default;

    Signal<> SkipPressed;
    virtual Engine::Task<> StartCoinsForMovesAnimation(CoinsForMoves coins, Engine::CancellationToken token) = 0;
    virtual void StopAnimation() = 0;
};

// The window around the board of a level. Its presenter handles the buttons. The board updates the elements that show
// the state of the level, such as the number of remaining moves.
struct IGameWindowView : IGameplayWindowView, IInGameStreakView {
    // ---- Sent when the player presses a button
    Signal<> HintButtonPressed, UndoButtonPressed, WildJokerButtonPressed;
    Signal<> AnimationSkipPressed;  // skips the animation of flying coins
    Signal<> RewardedSkipPressed;
    Signal<> StarterBoosterAnimationSkipPressed;

    // ---- Sent by the board
    // The level contains something that has a tutorial. The tutorial opens only if the player has not seen it yet.
    Signal<> OnWildJokerTutorialShow, OnLockersTutorialShow, OnPuzzleCardTutorialShow, OnOrderedCategoryTutorialShow,
        OnGoldenCardTutorialShow, OnInGameStreakTutorialShow, OnMagnetCardTutorialShow, OnHammerCardTutorialShow,
        OnMagnetCardPuzzleTutorialShow, OnHammerCardLockerTutorialShow;
    // Passes whether a move can be undone.
    Signal<bool> OnBoosterStatesUpdate;

    // ---- Sent to the board when the player uses a booster
    Signal<> OnHintUsed, OnUndoUsed;
    Signal<uint16_t> OnWildJokerUsed;  // passes the index of the play stack

    // ---- Sent by the view
    Signal<> Vibrated;  // the device should vibrate
    Signal<> Activated;
    Signal<int32_t> StepsUpdated;  // passes the number of remaining moves

    // Whether the board is playing animations. The player cannot use boosters during them.
    virtual void SetPlayingGameplayAnimations(bool isPlaying) = 0;
    virtual bool IsPlayingGameplayAnimations() const = 0;
    // Whether the board is praising the player, for example with a banner for a completed category.
    virtual void SetPlayingFeedback(bool isPlaying) = 0;
    virtual bool IsPlayingFeedback() const = 0;

    virtual Engine::Object& WildJokerButtonTransform() = 0;
    virtual Engine::Object& GameWindowTransform() = 0;
    virtual GameplayWindowParameters RequestGameplayWindowParameters() const = 0;
    // In the new user interface, moves the panel with the remaining moves above the first column of the board. `anchor`
    // is a world position, and `worldSize` the size of the visible part of the world.
    virtual void UpdateMovesPanelLayout(Engine::Vector2 anchor, Engine::Vector2 worldSize) = 0;

    virtual void SetLevelNumber(int32_t levelNumber) = 0;
    // Remaining moves. Negative: unlimited.
    virtual void SetSteps(int32_t steps) = 0;
    // Like SetSteps, after the player has got more moves.
    virtual void RestoreSteps(int32_t steps, bool withAnimation) = 0;
    // `descriptionKey` is the key of the text. If it is empty, the last text is shown again.
    virtual void SetDescriptionText(std::string_view descriptionKey, Description kind = Description::Hint) = 0;
    // Whether the level shows the streak, which is available from `minLevel` on.
    virtual void SetInGameStreakView(bool isEnabled, bool isNewUI, int32_t minLevel) = 0;

    virtual void SetHintCount(int32_t count, Boosters::BoosterState state) = 0;
    virtual void SetUndoCount(int32_t count, bool isActive, Boosters::BoosterState state) = 0;
    virtual void SetWildJokerCount(int32_t count, Boosters::BoosterState state) = 0;
    virtual void SetBoosterPrices(int32_t hint, int32_t undo, int32_t wildJoker) = 0;
    // While an ad is loading, the button shows a spinner and is disabled.
    virtual void SetAdsLoadingState(Core::BoosterType booster, bool isLoading) = 0;
    virtual void SetWildJokerButtonState(bool isVisible) = 0;
    // Whether the player is choosing a stack for the joker.
    virtual void SetWildJokerSelectionButtonState(bool isPopupActive) = 0;
    // Moves the header and the booster buttons off the screen while the counters of the top bar are shown.
    virtual void MakeRoomForCounters(bool areShown) = 0;
    // Shows or hides a hand that points to the joker button.
    virtual void WildJokerTutorial(bool isActive) = 0;

    virtual void BounceHint(bool isOn) = 0;
    // BuildUndoBounceSequence is for the old user interface and returns the running animation.
    virtual Engine::Sequence BuildUndoBounceSequence() = 0;
    virtual void BounceUndoNewUI() = 0;
    virtual void StopBounceUndoNewUI() = 0;
    // Duration of one bounce of the undo button in seconds.
    virtual float UndoShakeDurationNewUI() const = 0;
    // Whether a move can be undone.
    virtual bool UndoButtonState() const = 0;

    // Also locks the UI until StopAnimation is called.
    virtual Engine::Task<> StartCoinsForMovesAnimation(CoinsForMoves coins, Engine::CancellationToken token) = 0;
    virtual void StopAnimation() = 0;

    // Blocks all touches until each holder has unlocked the window again. A card that is being dragged can still be moved
    // and dropped.
    virtual void LockUI(const std::string& holder, bool isLocked) = 0;
    virtual void ShowStarterBoosterSkipButton(bool isVisible) = 0;
    // Call ShowUIAsync when the level has appeared, and HideUI before the next screen. They show and hide the pause
    // button and the streak.
    virtual Engine::Task<> ShowUIAsync(Engine::CancellationToken token) = 0;
    virtual void HideUI() = 0;
};

}
