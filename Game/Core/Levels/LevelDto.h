#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "Game/Core/Entities/CardEntity.h"
#include "Game/Core/Entities/GameStateEntity.h"
#include "Game/Core/Entities/LockerEntity.h"
#include "Game/Core/Levels/Level.h"

namespace Game::Core::Levels {

enum class LevelType : uint8_t {
    Basic = 0,
    Paywall = 1,
    Lockers = 2,
    LockersFailed = 4,  // the level should have lockers, but they could not be added
    GoldenCards = 8,
    OrderedCategory = 16,
};
void IsFlagSet(LevelType);

struct LevelMeta {
    int32_t levelId = 0;
    std::string bundleHash;
    int32_t paywallLevelSeed = 0;
    int32_t lockersLevelSeed = 0;
    int32_t lockerPattern = 0;
    TutorialType tutorialType = TutorialType::None;
    bool isRandom = false;
};

struct LevelGameplayConfig {
    int32_t slotsDefault = 0;
    int32_t slotsRewarded = 0;
    int32_t totalCategories = 0;
    int32_t stockSize = 0;
    int32_t movesLimit = 0;  // before `penalty` is applied; -1: no limit
    int32_t accuracy = 0;    // above 0: the solver's moves for a deal may differ from the limit by half this percentage
    int32_t penalty = 0;     // percentage added to the moves limit if `isStableMoves` is set; may be negative
    bool isStableMoves = false;
    LevelDifficulty difficulty = LevelDifficulty::Easy;
    LevelType levelType = LevelType::Basic;
};

struct CardDto {
    int32_t id = 0;
    int32_t puzzleId = 0;
    int32_t order = 0;
    std::string cardID;
    std::string categoryID;
    bool icon = false;
    int32_t wordsRequired = 0;
    int32_t positionInContainer = 0;  // 0 is the bottom
    int32_t containerIdx = 0;
    int32_t keyCount = 0;  // keys on the card, or keys that its locker needs
    int32_t keysCollected = 0;
    CardType cardType = CardType::Category;
    ContainerType containerType = ContainerType::Stock;
    CardState logicalState = CardState::Invisible;
    LockerType keyType = LockerType::None;
    LockerType lockerType = LockerType::None;
    uint8_t goldenHealth = 0;  // 0: not golden
};

struct LevelLayout {
    std::vector<int32_t> playStacksSize;
    std::vector<CardDto> allCards;
    std::vector<CardDto> puzzleCards;  // the whole words that are formed by puzzle halves

    const CardDto* FindPuzzleCard(int32_t puzzleId) const {
        const auto found = std::ranges::find(puzzleCards, puzzleId, &CardDto::puzzleId);
        return found == puzzleCards.end() ? nullptr : &*found;
    }
};

struct LevelMatchStats {
    int32_t currentSteps = 0;  // moves left
    int32_t movesCount = 0;
    int32_t categoriesCompleted = 0;
    int32_t playedTime = 0;  // seconds
    int32_t visualFeedbackShows = 0;
    LoseReason loseReason = LoseReason::None;
};

struct GoldenCardLevelDto {
    int32_t totalGoldenCards = 0;
    int32_t bonusActivatedGoldenCards = 0;
};

// All data that the rules need to create the entities of a level. It is made from a level file or a saved game.
struct LevelDto {
    LevelMeta meta;
    LevelGameplayConfig gameplay;
    LevelLayout layout;
    LevelMatchStats stats;
    GoldenCardLevelDto goldenCardLevel;

    void ApplyPendingReviveMoves(int32_t extraSteps) {
        stats.currentSteps += extraSteps;
        stats.loseReason = LoseReason::None;
    }
};

}
