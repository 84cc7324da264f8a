#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Game::Core::inline Context {

enum class BoosterType : int32_t { Hint, Undo, WildJoker, Magnet, Hammer };

// Which cards the magnet looks through, one after another: "field_open", "field_closed", "deck_open", "deck_closed".
using MagnetSearchSequence = std::vector<std::string>;

// Knows which boosters a player may take into a level. The rules ask it by the level's number, as the player counts.
class IStarterBoosterService {
public:
    virtual ~IStarterBoosterService() = default;

    virtual bool IsAnyBoosterAvailable(int32_t currentLevel) const = 0;
    virtual bool IsBoosterAvailable(BoosterType boosterType, int32_t currentLevel) const = 0;

    // Null: the usual order.
    virtual const MagnetSearchSequence* GetMagnetSearchSequence(int32_t currentLevel) const = 0;

    // Whether playing a magnet or hammer, or drawing one from the stock, costs a move.
    virtual bool ShouldSpendMoveOnBooster() const = 0;
};

// What is fixed about the boosters when a level starts.
struct StarterBoosterLevelRuntimeData {
    bool isMagnetAvailable = false;
    bool isHammerAvailable = false;
    bool shouldSpendMove = false;
    uint32_t placementSeed = 0;  // decides how deep in the stock they lie
    std::optional<MagnetSearchSequence> magnetSearchSequence;
    std::vector<BoosterType> boostersOrdered;
};

}
