#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "Game/Core/Levels/EmbeddedRandom.h"
#include "Game/Core/Levels/Level.h"
#include "Game/Core/Levels/LevelDto.h"
#include "Game/Core/Levels/LockerPattern.h"

// Converts a level file into a playable level, and deals its cards.
namespace Game::Core::Levels {

// Levels come from a server, so they may contain errors.
struct LevelFault {
    std::string text;
};

namespace LevelDataHandler {

// The largest number of moves that a GameStateEntity can hold.
inline constexpr int32_t MaxMovesLimit = 32'767;

std::variant<LevelDto, LevelFault> Convert(const Level& level);

// Places all cards in the stock, so that a tool can check the contents of a level. Not used yet.
std::variant<LevelDto, LevelFault> ConvertToTesting(const Level& level);

// If a card or colour of the pattern does not exist, changes nothing and returns false.
[[nodiscard]] bool ApplyLockers(LevelDto& level, const LockerPattern& pattern);

// The number of moves that the player gets, at least 1. Negative if there is no limit.
int32_t GetStepsLimit(bool isStableMoves, int32_t movesLimit, int32_t penalty);

// ---- Dealing

enum class CategoryPairs : uint8_t {
    AnyPlace,
    // Puts a category card and one of its words at the bottom of each of three play stacks. These cards are hard
    // to reach, so the player is likely to get stuck late in the level.
    AtTheBottom,
};

inline constexpr uint8_t ShuffleIterations = 10;

// Deals all cards again and removes all lockers and keys. The same level and seed always give the same deal, on every
// device.
[[nodiscard]] std::optional<LevelFault> Shuffle(LevelDto& level, int32_t seed, uint8_t shuffleIterations,
                                                CategoryPairs categoryPairs);

}

template <typename T>
void Shuffle(std::vector<T>& list, EmbeddedRandom& random, uint8_t iterations) {
    for (int iteration = 0; iteration < iterations; ++iteration) {
        for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) {
            std::swap(list[i], list[random.Next(i + 1)]);
        }
    }
}

}
