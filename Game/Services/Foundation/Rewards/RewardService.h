#pragma once

#include <map>

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Rewards {

class RewardService : public IRewardService {
public:
    RewardService(const std::vector<IRewardProcessor*>& processors, Velmora::Logging::IGlobalLogger& logger);

    void Give(const GameRewardEntry& reward, const RewardContext& context) override;
    void Give(std::span<const GameRewardEntry> rewards, const RewardContext& context) override;
    bool CanGive(RewardType type) const override;
    RewardBalance GetBalance(RewardType type) const override;
    bool TrySpend(const GameRewardEntry& reward, const RewardSpendContext& context) override;

private:
    // Returns null and logs a warning that ends with `consequence` if no processor supports the type.
    IRewardProcessor* Find(RewardType type, std::string_view consequence) const;
    IRewardProcessor* Find(RewardType type) const;

    Velmora::Logging::IGlobalLogger& m_logger;
    std::map<RewardType, IRewardProcessor*> m_processors;
};

}
