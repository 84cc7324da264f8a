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

// Turns a level file into a level to be played, and deals its cards.
namespace Game::Core::Levels {

// Why a level cannot be played. Levels come from a server, so this can happen to anyone.
struct LevelFault {
    std::string text;
};

namespace LevelDataHandler {

// As many as a level in play can count.
inline constexpr int32_t MaxMovesLimit = 32'767;

// The level as it was laid out by hand.
std::variant<LevelDto, LevelFault> Convert(const Level& level);

// Every card face up in the stock, to look through what a level holds.
std::variant<LevelDto, LevelFault> ConvertToTesting(const Level& level);

// Puts lockers and keys on the cards that the pattern points at. All or nothing: false when one of them does not exist.
[[nodiscard]] bool ApplyLockers(LevelDto& level, const LockerPattern& pattern);

// The moves that a player gets, at least one. Negative: as many as one likes.
int32_t GetStepsLimit(bool isStableMoves, int32_t movesLimit, int32_t penalty);

// ---- Dealing

enum class CategoryPairs : uint8_t {
    AnyPlace,
    // A category card and a word of it lie at the bottom of three play stacks: the player is blocked late.
    AtTheBottom,
};

inline constexpr uint8_t ShuffleIterations = 10;

// Deals all cards anew. The same level and seed give the same deal on every device and for ever.
[[nodiscard]] std::optional<LevelFault> Shuffle(LevelDto& level, int32_t seed, uint8_t shuffleIterations,
                                                CategoryPairs categoryPairs);

}

// One pass from the end of the list for each iteration.
template <typename T>
void Shuffle(std::vector<T>& list, EmbeddedRandom& random, uint8_t iterations) {
    for (int iteration = 0; iteration < iterations; ++iteration) {
        for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) {
            std::swap(list[i], list[random.Next(i + 1)]);
        }
    }
}

}
