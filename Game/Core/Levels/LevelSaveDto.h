#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Game/Core/Levels/LevelDto.h"

namespace Game::Core::Levels {

enum class LevelOutcome : uint8_t { InProgress, Won, Lost, Failed };

// These records define the format of the file in which the level in play is saved. Their members have the same names
// and the same order as in the file.

struct CardSaveDto {
    std::optional<std::string> cardID;
    std::optional<std::string> categoryID;  // empty for jokers, magnets and hammers
    int32_t wordsRequired = 0;
    int32_t positionInContainer = 0;
    int32_t containerIdx = 0;
    CardType cardType = CardType::Category;
    ContainerType containerType = ContainerType::Stock;
    LockerType keyType = LockerType::None;
    LockerType lockerType = LockerType::None;
    uint8_t keyCount = 0;  // keys on the card, or keys that its locker needs
    uint8_t keysCollected = 0;
    uint8_t puzzleID = 0;
    uint8_t goldenHealth = 0;
    uint8_t order = 0;
    CardState logicalState = CardState::Invisible;

    static constexpr bool IsValue = true;  // loading fails if the file contains null instead
};

struct GoldenCardLevelSaveDto {
    uint8_t totalGoldenCards = 0;
    uint8_t bonusActivatedGoldenCards = 0;

    static constexpr bool IsValue = true;  // loading fails if the file contains null instead
};

// Kept in memory only, not written to the save file.
struct StarterBoosterLevelSaveDto {
    bool isMagnetAvailable = false;
    bool isHammerAvailable = false;
    bool shouldSpendMove = false;
    std::optional<std::vector<std::string>> magnetSearchSequence;
};

// The saved state of a level in play.
struct LevelSaveDto {
    int32_t levelId = 0;
    int32_t slotsDefault = 0;
    int32_t slotsRewarded = 0;
    int32_t movesLimit = 0;
    int32_t totalCategories = 0;
    int32_t stockSize = 0;
    int32_t accuracy = 0;
    int32_t penalty = 0;
    bool isRandom = false;
    bool isStableMoves = false;
    TutorialType tutorialType = TutorialType::None;
    LevelOutcome levelOutcome = LevelOutcome::InProgress;
    std::optional<std::vector<int32_t>> playStacksSize;
    std::optional<std::vector<CardSaveDto>> allCards;
    int32_t currentSteps = 0;
    int32_t movesCount = 0;
    int32_t categoriesCompleted = 0;
    int32_t playedTime = 0;
    std::optional<std::string> bundleHash;
    int32_t paywallLevelSeed = 0;
    LevelType levelType = LevelType::Basic;
    int32_t lockersLevelSeed = 0;
    int32_t lockerPattern = 0;
    LevelDifficulty difficulty = LevelDifficulty::Easy;
    std::optional<std::vector<CardSaveDto>> puzzleCards;
    GoldenCardLevelSaveDto goldenCardLevel;
    int32_t paidRestoreCount = 0;
    int32_t visualFeedbackShows = 0;
    LoseReason loseReason = LoseReason::None;

    StarterBoosterLevelSaveDto starterBoosters;

    static constexpr bool IsValue = true;  // loading fails if the file contains null instead
};

struct InGameStreakProgress {
    int32_t currentStreak = 0;  // good moves in a row in the current stage
    int32_t currentStage = 0;

    static constexpr bool IsValue = true;  // loading fails if the file contains null instead
};

}
