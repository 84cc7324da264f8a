#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Game/Core/Collections/Flags.h"

namespace Game::Core::Levels {

enum class TutorialType : uint8_t { None, General };

enum class LevelDifficulty : int32_t { Standard = -1, Easy, Medium, Hard1, Hard2, SuperHard };

// `wordId` is a text such as "apple", which identifies the card in level files, saves and picture names.
struct WordData {
    int32_t id = 0;
    int32_t puzzleId = 0;  // shared by a puzzle word and its two halves; 0 for other words
    int32_t order = 0;     // rank in an ordered category, from 2 because its category card has 1; otherwise 0
    std::string wordId;    // ends in "1" for the top half of a puzzle word
    bool icon = false;     // shown as a picture
};

struct Category {
    int32_t id = 0;
    int32_t order = 0;          // 1 in an ordered category; otherwise 0
    int32_t wordsRequired = 0;  // below 1: all words
    std::string categoryId;
    bool icon = false;
    std::vector<WordData> wordsData;
};

// The cards of one play stack, the top card first.
struct CardColumn {
    std::vector<std::string> cards;
};

// A level as its file describes it.
struct Level {
    int32_t levelId = 0;
    int32_t slotsDefault = 0;   // home slots
    int32_t slotsRewarded = 0;  // further home slots, which are locked; the game never unlocks them
    int32_t movesLimit = 0;     // -1: no limit
    bool isStableMoves = false;
    bool isRandom = false;
    TutorialType tutorialType = TutorialType::None;
    std::vector<Category> categories;
    std::vector<std::string> stock;  // in the order in which the cards are drawn
    std::vector<CardColumn> cardColumns;
    std::vector<WordData> puzzleCards;  // the whole words that are formed by puzzle halves

    // Not part of the level file. `bundleHash` is the file's hash. The other values come from the list of levels.
    std::string bundleHash;
    int32_t penalty = 0;
    int32_t accuracy = 0;
    int32_t paywallLevelSeed = 0;
    int32_t lockersLevelSeed = 0;
    int32_t lockerPattern = 0;
    LevelDifficulty difficulty = LevelDifficulty::Easy;
};

}
