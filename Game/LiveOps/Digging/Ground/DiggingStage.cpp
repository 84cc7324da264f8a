#include "Game/LiveOps/Digging/Ground/DiggingStage.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::LiveOps::Digging::inline Ground {

using Services::Rewards::RewardType;
using Services::Texts::EqualIgnoringCase;

RECORD_MEMBERS(DiggingStageElement, "Game.Digging.DiggingStageElement", type, col, row, cols, rows, subType, amount)
RECORD_MEMBERS(DiggingStageCell, "Game.Digging.DiggingStageCell", col, row)
RECORD_MEMBERS_OF(DiggingStageHitCount, DiggingStageCell, "Game.Digging.DiggingStageHitCount", hits)
RECORD_MEMBERS_OF(DiggingStageMole, DiggingStageCell, "Game.Digging.DiggingStageMole", orientation, direction)
RECORD_MEMBERS(DiggingStage, "Game.Digging.DiggingStage", level, gridSize, elements, unbreakable, hitCounts, moles)
RECORD_MEMBERS(DiggingStageJsonLibrary, "Game.Digging.DiggingStageJsonLibrary", stages)
RECORD_MEMBERS(DiggingGoalSlot, "Game.Digging.DiggingGoalSlot", shapeType, position, size, rotation)
RECORD_MEMBERS(DiggingGoalLayoutEntry, "Game.Digging.DiggingGoalLayoutEntry", stageNumber, useWideGoalArea, slots)
RECORD_MEMBERS(DiggingGoalLayouts, "Game.Digging.DiggingGoalLayouts", entries)
RECORD_MEMBERS(DiggingDynamicAsset, "Game.Digging.DiggingDynamicAsset", stageLibrary, goalLayouts)

const DiggingGoalSlot* DiggingGoalLayoutEntry::SlotOf(Services::Saves::DiggingShapeType shape, size_t number) const {
    for (const auto& slot : slots) {
        if (Services::Saves::ParseDiggingShape(slot.shapeType) == shape && number-- == 0) return &slot;
    }
    return nullptr;
}

std::optional<RewardType> ResolveReward(std::string_view text) {
    std::string name(text);
    std::erase_if(name, [](char letter) { return letter == '_' || letter == '-' || letter == ' '; });
    if (EqualIgnoringCase(name, "DiggingToken") || EqualIgnoringCase(name, "Spades")) return RewardType::DiggingTokens;
    const auto type = Services::Texts::ParseIgnoringCase<RewardType>(name);
    return type == RewardType::None ? std::nullopt : type;
}

}
