#pragma once

#include <cstdint>

namespace Game::Core::inline Entities {

// Where a level stands. The same values are the kinds of event with which a change is announced.
enum class GameplayState : uint8_t {
    None,
    Initialized,
    Game,
    WinRequested,  // the last category is complete; the win follows one pass later
    Lose,
    Pause,
    NextLevel,
    TryAgain,
    Continue,
    NoMovesLeft,
    Win,
};

enum class LoseReason : uint8_t { None, StepsOver, MovesBlocked };

struct GameStateEntity {
    uint16_t levelID = 0;
    uint16_t currentLevel = 0;  // the number under which the player knows the level
    uint16_t maxSteps = 0;      // moves limit of the level file, before any penalty
    uint16_t categoriesCompleted = 0;
    uint16_t categoriesTotal = 0;
    uint16_t movesCount = 0;
    int16_t currentSteps = 0;      // moves left; negative: as many as one likes
    uint16_t simulationSteps = 0;  // what a play-out has left of its own budget
    uint16_t currentStreak = 0;
    uint16_t currentStreakStage = 0;
    bool isSimulationSync = false;  // a simulated copy repeats the player's moves rather than trying its own
    bool isLevelFailed = false;     // given up
    GameplayState currentState = GameplayState::None;
    LoseReason loseReason = LoseReason::None;

    bool IsWon() const { return currentState == GameplayState::WinRequested || currentState == GameplayState::Win; }
};

}
