#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Game/Core/Levels/LevelDto.h"

namespace Game::Core::Levels {

enum class LevelOutcome : uint8_t { InProgress, Won, Lost, Failed };

// The level in play is saved in these records. Do not rename their members: the save file uses the same names.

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
    uint8_t keyCount = 0;  // keys on the card, or keys that open the locker on the card
    uint8_t keysCollected = 0;
    uint8_t puzzleID = 0;
    uint8_t goldenHealth = 0;
    uint8_t order = 0;
    CardState logicalState = CardState::Invisible;

    static constexpr bool IsValue = true;  // null in place of this record makes loading fail
};

struct GoldenCardLevelSaveDto {
    uint8_t totalGoldenCards = 0;
    uint8_t bonusActivatedGoldenCards = 0;

    static constexpr bool IsValue = true;
};

// This record is not written to the save file. If the level is continued after a restart of the app,
// StarterBoosterLevelDataService uses the level's cards and the current settings instead.
struct StarterBoosterLevelSaveDto {
    bool isMagnetAvailable = false;
    bool isHammerAvailable = false;
    bool shouldSpendMove = false;
    std::optional<std::vector<std::string>> magnetSearchSequence;
};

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

    static constexpr bool IsValue = true;
};

struct InGameStreakProgress {
    int32_t currentStreak = 0;  // good moves in a row in the current stage
    int32_t currentStage = 0;

    static constexpr bool IsValue = true;
};

}
