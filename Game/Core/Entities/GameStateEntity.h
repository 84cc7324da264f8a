#pragma once

#include <cstdint>

namespace Game::Core::inline Entities {

// State of a level. Also the type of the events that request or announce a new state.
enum class GameplayState : uint8_t {
    None,
    Initialized,
    Game,
    WinRequested,  // the last category is complete; the next ProcessQueue changes the state to Win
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
    uint16_t currentLevel = 0;  // the level number that the player sees
    uint16_t maxSteps = 0;      // the level's `movesLimit`; the player may start with more or fewer moves
    uint16_t categoriesCompleted = 0;
    uint16_t categoriesTotal = 0;
    uint16_t movesCount = 0;
    int16_t currentSteps = 0;      // moves left; negative: no limit
    uint16_t simulationSteps = 0;  // moves that a simulated game may still make
    uint16_t currentStreak = 0;
    uint16_t currentStreakStage = 0;
    bool isSimulationSync = false;  // true while a simulation repeats the player's moves, false while it tries others
    bool isLevelFailed = false;     // the player has given up
    GameplayState currentState = GameplayState::None;
    LoseReason loseReason = LoseReason::None;

    bool IsWon() const { return currentState == GameplayState::WinRequested || currentState == GameplayState::Win; }
};

}
