#pragma once

#include <cstdint>
#include <string_view>

#include "Engine/Events/Signal.h"
#include "Engine/Math/Vector2.h"
#include "Game/Board/Look.h"

namespace Game::Board {

// What may have to be explained before a level.
enum class LevelTutorial : uint8_t {
    InGameStreak,
    WildJoker,
    Lockers,
    OrderedCategory,
    PuzzleCard,
    MagnetCard,
    MagnetCardPuzzle,
    HammerCard,
    HammerCardLocker,
    GoldenCard,
};

enum class Description : uint8_t { Hint, Tutorial };

// The part of the screen that is left to the board: so far it stays away from the lower and upper edges, in units of a canvas
// of this height. Above the lower edge is positive, below the upper one negative.
struct GameplayWindowParameters {
    float canvasHeight = 1920;
    float gameAreaLowerBorderOffsetY = 0;
    float gameAreaUpperBorderOffsetY = 0;

    bool operator==(const GameplayWindowParameters&) const = default;
};

// The screen around the board of a level, as the board knows it.
class IGameWindowView {
public:
    virtual ~IGameWindowView() = default;

    virtual GameplayWindowParameters RequestGameplayWindowParameters() const = 0;

    // Whether good moves in a row are counted, which begins with a certain level.
    virtual void SetInGameStreakView(bool isEnabled, Look look, int minLevel) = 0;

    // On the new board the moves may stand over its first column: a place of the world, of which so much is seen.
    virtual void UpdateMovesPanelLayout(Engine::Vector2 anchor, Engine::Vector2 worldSize) = 0;

    virtual void SetLevelNumber(int levelNumber) = 0;
    // Moves left; fewer than 0 are as many as one likes.
    virtual void SetSteps(int steps) = 0;
    // The same after the player has got more of them.
    virtual void RestoreSteps(int steps) = 0;
    // Says something to the player; the key of a text. What a tutorial says stays until it says something else.
    virtual void SetDescriptionText(std::string_view descriptionKey, Description kind = Description::Hint) = 0;

    virtual void SetBoosterStates(bool canUndo) = 0;
    // The undo button hops: the last move is worth taking back.
    virtual void BounceUndo() = 0;
    virtual void StopBounceUndo() = 0;
    virtual void SetWildJokerButtonState(bool isOn) = 0;
    // In pixels of the window: jokers come flying from there.
    virtual Engine::Vector2 WildJokerButtonPosition() const = 0;

    // Nothing on the screen can be touched meanwhile. What the player holds stays in the hand.
    virtual void LockUI(bool isLocked) = 0;

    virtual void SetPlayingGameplayAnimations(bool isPlaying) = 0;
    virtual void SetPlayingFeedback(bool isPlaying) = 0;

    Engine::Signal<> onUndoUsed;
    Engine::Signal<> onHintUsed;
    Engine::Signal<int> onWildJokerUsed;  // onto the play stack of this number
    Engine::Signal<LevelTutorial> onTutorialShow;
};

}
