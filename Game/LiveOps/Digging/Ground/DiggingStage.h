#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Math/Vector2.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Foundation/Saves/Records/Digging.h"

// What lies below the sand, and what happens when somebody digs there.
namespace Game::LiveOps::Digging::inline Ground {

// What the event downloads, as it is written there: columns and rows count from 0, and what is not said is 0 or empty.

// Something to find, or a bonus.
struct DiggingStageElement {
    std::string type;  // the shape of what is to be found, "2x1": columns, then rows
    int32_t col = 0;   // its cell with the smallest numbers
    int32_t row = 0;
    int32_t cols = 0;
    int32_t rows = 0;
    std::string subType;  // what a bonus is; see ResolveReward
    float amount = 0;     // of a bonus. Lives without end are counted in hours
    RECORD(DiggingStageElement);

    bool IsBonus() const { return !subType.empty(); }
};

struct DiggingStageCell {
    int32_t col = 0;
    int32_t row = 0;
    RECORD(DiggingStageCell);
};

// Stone, which takes more than one tap.
struct DiggingStageHitCount : DiggingStageCell {
    int32_t hits = 0;
    RECORD(DiggingStageHitCount);
};

struct DiggingStageMole : DiggingStageCell {
    std::string orientation;  // "horizontal" or "vertical": the line that it clears
    std::string direction;    // "forward" or "backward": where it looks
    RECORD(DiggingStageMole);
};

struct DiggingStage {
    int32_t level = 0;
    int32_t gridSize = 0;  // columns and rows
    std::vector<DiggingStageElement> elements;
    std::vector<DiggingStageCell> unbreakable;
    std::vector<DiggingStageHitCount> hitCounts;
    std::vector<DiggingStageMole> moles;
    RECORD(DiggingStage);
};

struct DiggingStageJsonLibrary {
    std::vector<DiggingStage> stages;
    RECORD(DiggingStageJsonLibrary);
};

// Where the shadow of one thing to find stands in the box above the ground.
struct DiggingGoalSlot {
    std::string shapeType;     // as the type of the thing, "2x1"
    Engine::Vector2 position;  // from the middle of the box
    Engine::Vector2 size{100, 100};
    float rotation = 0;  // degrees
    RECORD(DiggingGoalSlot);
};

struct DiggingGoalLayoutEntry {
    int32_t stageNumber = 1;
    bool useWideGoalArea = false;
    std::vector<DiggingGoalSlot> slots;
    RECORD(DiggingGoalLayoutEntry);

    // The place of the first, second, ... thing of this shape, counted from 0. Null if there are fewer.
    const DiggingGoalSlot* SlotOf(Services::Saves::DiggingShapeType shape, size_t number) const;
};

struct DiggingGoalLayouts {
    std::vector<DiggingGoalLayoutEntry> entries;
    RECORD(DiggingGoalLayouts);
};

struct DiggingDynamicAsset {
    static constexpr std::string_view FeatureName = "DiggingDynamicAsset";
    DiggingStageJsonLibrary stageLibrary;
    DiggingGoalLayouts goalLayouts;
    RECORD(DiggingDynamicAsset);
};

// The reward that stages and the configuration mean: "Coins", "infinite_lives", "Spades". Spades have several names. None if
// there is no such reward.
std::optional<Services::Rewards::RewardType> ResolveReward(std::string_view text);

}
