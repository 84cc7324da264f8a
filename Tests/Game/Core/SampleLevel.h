#pragma once

#include <string>
#include <vector>

#include "Game/Core/Levels/LevelDataHandler.h"

namespace Game::Core::Levels {

struct SampleLevelShape {
    int categories = 10;
    int wordsInCategory = 5;
    int homeSlots = 4;
    std::vector<int> columns = {4, 5, 6, 7};  // number of cards in each; the other cards are in the stock
    int movesLimit = 120;
};

// The categories are "c0", "c1" and so on. The words of "c0" are "c0w0", "c0w1" and so on.
inline Level MakeSampleLevel(const SampleLevelShape& shape = {}) {
    Level level{.levelId = 7, .slotsDefault = shape.homeSlots, .movesLimit = shape.movesLimit, .isStableMoves = true};
    std::vector<std::string> ids;
    for (int c = 0; c < shape.categories; ++c) {
        Category category{.id = c, .categoryId = "c" + std::to_string(c)};
        ids.push_back(category.categoryId);
        for (int w = 0; w < shape.wordsInCategory; ++w) {
            category.wordsData.push_back({.id = w, .wordId = category.categoryId + "w" + std::to_string(w)});
            ids.push_back(category.wordsData.back().wordId);
        }
        level.categories.push_back(std::move(category));
    }
    auto next = ids.begin();
    for (int size : shape.columns) {
        level.cardColumns.push_back({{next, next + size}});
        next += size;
    }
    level.stock.assign(next, ids.end());
    return level;
}

}
