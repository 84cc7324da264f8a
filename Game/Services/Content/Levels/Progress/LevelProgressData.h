#pragma once

#include "Engine/Records/Record.h"
#include "Game/Core/Levels/LevelSaveDto.h"

namespace Game::Core::Levels {

OUTSIDE_RECORD(CardSaveDto);
OUTSIDE_RECORD(GoldenCardLevelSaveDto);
OUTSIDE_RECORD(LevelSaveDto);
OUTSIDE_RECORD(InGameStreakProgress);

}

namespace Game::Services::Levels::Progress {

// The level in play as the player left it, and what has been counted in it.
struct LevelProgressData {
    Core::Levels::LevelSaveDto levelProgress;
    Core::Levels::InGameStreakProgress inGameStreakProgress;
    int32_t attemptCount = 0;

    // What was done in this level, for the analytics. Undo takes some of it back.
    int32_t streakStageCompleted = 0;
    int32_t lockersUnlocked = 0;
    int32_t keysCollected = 0;
    int32_t puzzlesCollected = 0;
    int32_t jokerUsed = 0;
    int32_t hintUsed = 0;
    int32_t undoUsed = 0;
    int32_t adsMovesUsed = 0;  // times that moves were got for watching an ad
    int32_t streakActionsSuccess = 0;
    int32_t streakActionsFail = 0;
    int32_t orderedCategoryCompleted = 0;
    int32_t movesForCoinsUsed = 0;  // times that moves were bought
    int32_t movesAddedAmount = 0;   // moves got in both ways
    bool wasHammerSelected = false;
    bool wasMagnetSelected = false;

    RECORD(LevelProgressData);
};

}
