#pragma once

#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageBuilder.h"

namespace Game::LiveOps::Digging::inline Ground {

using Services::Rewards::GameRewardEntry;

// What a stage gives when all of it is found.
struct DiggingStageAwardSummary {
    int32_t stageNumber = 0;  // counted from 1
    std::string chest;        // as configuration calls it
    std::vector<GameRewardEntry> rewards;

    bool IsChest() const { return rewards.size() > 1; }
};

// Pays for what is found.
class DiggingStageAwardController : FeaturePart {
public:
    explicit DiggingStageAwardController(Engine::Container& services) : FeaturePart(services) {}

    // Nothing in it if configuration knows no such stage.
    DiggingStageAwardSummary Award(int32_t stageNumber) const;
    int32_t AwardCount() const { return static_cast<int32_t>(Config().stageAwards.size()); }

    // At once: it lies in the cell that has just been opened.
    void GrantBonusReward(const DiggingPlacedBonus& bonus);
    // The award of a stage that is done, unless the player has it. It is one change of the save with the note that it was given.
    void GrantStageReward();

private:
    void Pay(std::vector<GameRewardEntry> rewards, const Services::Rewards::RewardContext& context);

    const Configuration::DiggingConfig& Config() const { return Get<Configuration::DiggingConfig>(); }
    DiggingService& m_digging = Get();
};

}
