#pragma once

#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageBuilder.h"

namespace Game::LiveOps::Digging::inline Ground {

using Services::Rewards::GameRewardEntry;

struct DiggingStageAwardSummary {
    int32_t stageNumber = 0;  // counted from 1
    std::string chest;        // its id, such as "chest1"; see ChestPictures.h
    std::vector<GameRewardEntry> rewards;

    bool IsChest() const { return rewards.size() > 1; }
};

class DiggingStageAwardController : FeaturePart {
public:
    explicit DiggingStageAwardController(Engine::Container& services) : FeaturePart(services) {}

    // The result has no rewards if the configuration does not contain the stage.
    DiggingStageAwardSummary Award(int32_t stageNumber) const;
    int32_t AwardCount() const { return static_cast<int32_t>(Config().stageAwards.size()); }

    void GrantBonusReward(const DiggingPlacedBonus& bonus);
    // Returns false if no award is due, or if it was given before.
    bool GrantStageReward();

private:
    void Pay(std::vector<GameRewardEntry> rewards, const Services::Rewards::RewardContext& context);

    const Configuration::DiggingConfig& Config() const { return Get<Configuration::DiggingConfig>(); }
    DiggingService& m_digging = Get();
};

}
