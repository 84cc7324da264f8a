#pragma once

#include "Engine/Records/OtherMembers.h"
#include "Game/Core/Levels/LevelSaveDto.h"

namespace Game::Core::Levels {

OUTSIDE_RECORD(CardSaveDto);
OUTSIDE_RECORD(GoldenCardLevelSaveDto);
OUTSIDE_RECORD(LevelSaveDto);
OUTSIDE_RECORD(InGameStreakProgress);

}

namespace Game::Services::Levels::Progress {

// Coins that the player has paid for the moves offer in this level.
struct MovesOfferPayments {
    int32_t coins = 0;

    RECORD(MovesOfferPayments);
};

struct LevelProgressData {
    Core::Levels::LevelSaveDto levelProgress;
    Core::Levels::InGameStreakProgress inGameStreakProgress;
    int32_t attemptCount = 0;

    // Counters for analytics, prices and rewards. An undo decreases some of them.
    int32_t streakStageCompleted = 0;
    int32_t lockersUnlocked = 0;
    int32_t keysCollected = 0;
    int32_t puzzlesCollected = 0;
    int32_t jokerUsed = 0;
    int32_t hintUsed = 0;
    int32_t undoUsed = 0;
    int32_t adsMovesUsed = 0;  // times that the player got extra moves for an ad, coins or money
    int32_t streakActionsSuccess = 0;
    int32_t streakActionsFail = 0;
    int32_t orderedCategoryCompleted = 0;
    int32_t movesForCoinsUsed = 0;  // purchases of moves for coins, except from ReviveMovesOfferService
    int32_t movesAddedAmount = 0;   // total of the extra moves for ads, coins and money
    bool wasHammerSelected = false;
    bool wasMagnetSelected = false;

    Engine::OtherMembers others;  // members that not every save has, such as the one of MovesOffer

    MovesOfferPayments& MovesOffer() { return others.Get<MovesOfferPayments>("movesOffer"); }

    RECORD(LevelProgressData);
};

}
