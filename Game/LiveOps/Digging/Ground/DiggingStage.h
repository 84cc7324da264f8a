#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Math/Vector2.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Foundation/Saves/Records/Digging.h"

// The definition of the stages: everything that is in the ground, and the layout of the goals. The goals are
// silhouettes of the hidden objects. They are shown in a box above the ground.
namespace Game::LiveOps::Digging::inline Ground {

// The format of the downloaded stages. Columns and rows start at 0. Missing values have the defaults below.

// A hidden object or a bonus.
struct DiggingStageElement {
    std::string type;  // the shape of a hidden object in columns and rows, "2x1"
    int32_t col = 0;   // smallest column of its cells
    int32_t row = 0;   // smallest row of its cells
    int32_t cols = 0;
    int32_t rows = 0;
    std::string subType;  // the reward type of a bonus; see ResolveReward
    float amount = 0;     // of a bonus; in hours for infinite lives
    RECORD(DiggingStageElement);

    bool IsBonus() const { return !subType.empty(); }
};

struct DiggingStageCell {
    int32_t col = 0;
    int32_t row = 0;
    RECORD(DiggingStageCell);
};

// A stone that needs more than one tap.
struct DiggingStageHitCount : DiggingStageCell {
    int32_t hits = 0;
    RECORD(DiggingStageHitCount);
};

struct DiggingStageMole : DiggingStageCell {
    std::string orientation;  // "horizontal": it digs along its row; "vertical": along its column
    std::string direction;    // "forward" or "backward"; has no effect
    RECORD(DiggingStageMole);
};

struct DiggingStage {
    int32_t level = 0;
    int32_t gridSize = 0;  // number of columns, and of rows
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

struct DiggingGoalSlot {
    std::string shapeType;     // the shape of the hidden object, "2x1"
    Engine::Vector2 position;  // relative to the centre of the box
    Engine::Vector2 size{100, 100};
    float rotation = 0;  // degrees
    RECORD(DiggingGoalSlot);
};

struct DiggingGoalLayoutEntry {
    int32_t stageNumber = 1;
    bool useWideGoalArea = false;
    std::vector<DiggingGoalSlot> slots;
    RECORD(DiggingGoalLayoutEntry);

    // The slot for a hidden object. `number` is its index among the objects of the same shape. Null if the layout has
    // no slot for it.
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

// Converts the name of a reward in stages and in the configuration, such as "Coins", "infinite_lives" or "Spades", to
// its type. Empty if the name is unknown.
std::optional<Services::Rewards::RewardType> ResolveReward(std::string_view text);

}
