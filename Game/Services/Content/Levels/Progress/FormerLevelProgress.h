#pragma once

#include "Game/Services/Content/Levels/Progress/LevelProgressData.h"

// The save of the level in play as version 1.13.0 wrote it. It uses the compact binary format, but most records store
// the number of their members in four bytes instead of one. The members are copied to the current record by name, so do
// not rename them.
namespace Game::Services::Levels::Progress::_1_13_0 {

struct CardSaveDto {
    std::optional<std::string> cardID;
    std::optional<std::string> categoryID;
    int32_t wordsRequired = 0;
    int32_t positionInContainer = 0;
    int32_t containerIdx = 0;
    uint8_t cardType = 0;
    uint8_t containerType = 0;
    uint8_t formerState = 0;  // older versions saved this instead of `logicalState`
    uint8_t keyType = 0;
    uint8_t lockerType = 0;
    uint8_t keyCount = 0;
    uint8_t keysCollected = 0;
    uint8_t puzzleID = 0;
    uint8_t goldenHealth = 0;
    uint16_t logicalState = 0;
    RECORD(CardSaveDto);
    void ReadBinary(Engine::BinaryReader& reader);
};

struct GoldenCardLevelSaveDto {
    uint8_t totalGoldenCards = 0;
    uint8_t bonusActivatedGoldenCards = 0;
    RECORD(GoldenCardLevelSaveDto);
    void ReadBinary(Engine::BinaryReader& reader);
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
    uint8_t tutorialType = 0;
    std::optional<std::vector<int32_t>> playStacksSize;
    std::optional<std::vector<CardSaveDto>> allCards;
    int32_t currentSteps = 0;
    int32_t movesCount = 0;
    int32_t categoriesCompleted = 0;
    int32_t playedTime = 0;
    std::optional<std::string> bundleHash;
    int32_t paywallLevelSeed = 0;
    uint8_t levelType = 0;
    int32_t lockersLevelSeed = 0;
    int32_t lockerPattern = 0;
    int32_t difficulty = 0;
    std::optional<std::vector<CardSaveDto>> puzzleCards;
    GoldenCardLevelSaveDto goldenCardLevel;
    int32_t paidRestoreCount = 0;
    RECORD(LevelSaveDto);
    void ReadBinary(Engine::BinaryReader& reader);
};

struct InGameStreakProgress {
    int32_t currentStage = 0;
    int32_t currentStreak = 0;
    RECORD(InGameStreakProgress);
};

struct LevelProgressData {
    int32_t schemaVersion = 0;
    LevelSaveDto levelProgress;
    std::vector<uint8_t> nonce;  // nonce and hmac are no longer used
    std::vector<uint8_t> hmac;
    InGameStreakProgress inGameStreakProgress;
    int32_t attemptCount = 0;
    RECORD(LevelProgressData);
    void ReadBinary(Engine::BinaryReader& reader);

    bool IsIntact() const { return isPresent; }
    bool isPresent = false;  // false if the file contains null instead of a record
};

}
