#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Game::Core::inline Context {

enum class BoosterType : int32_t { Hint, Undo, WildJoker, Magnet, Hammer };

// The places where the magnet looks for a card, in the order of the search. The possible places are "field_open",
// "field_closed", "deck_open" and "deck_closed".
using MagnetSearchSequence = std::vector<std::string>;

// The starter boosters are the magnet and the hammer. The player chooses them before a level and finds them as cards in
// its stock. Before the level, a booster is available if the player can choose it. During the level, it is available if
// the player has chosen it. `currentLevel` is the level number that the player sees.
class IStarterBoosterService {
public:
    virtual ~IStarterBoosterService() = default;

    virtual bool IsAnyBoosterAvailable(int32_t currentLevel) const = 0;
    virtual bool IsBoosterAvailable(BoosterType boosterType, int32_t currentLevel) const = 0;

    // Returns null for the default order.
    virtual const MagnetSearchSequence* GetMagnetSearchSequence(int32_t currentLevel) const = 0;

    // Whether playing a magnet or hammer, or drawing one from the stock, costs a move.
    virtual bool ShouldSpendMoveOnBooster() const = 0;
};

// Booster settings that are fixed when a level starts.
struct StarterBoosterLevelRuntimeData {
    bool isMagnetAvailable = false;
    bool isHammerAvailable = false;
    bool shouldSpendMove = false;
    uint32_t placementSeed = 0;  // determines how deep in the stock the boosters lie
    std::optional<MagnetSearchSequence> magnetSearchSequence;
    std::vector<BoosterType> boostersOrdered;  // order of their tutorials; may include unavailable boosters
};

}
