#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Trade/Purchases/IAlternativePaymentProvider.h"

namespace Game::Services::Purchases {

class AlternativePurchaseCompletionSignal : public IAlternativePurchaseCompletionSignal, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void SetRewardScreenHandler(RewardScreenHandler handler) override;
    Engine::Task<> RaiseAsync(std::string productId, bool isSuccess, std::vector<Rewards::GameRewardEntry> rewards) override;

private:
    static constexpr const char* LogKey = "AlternativePurchaseCompletionSignal";

    RewardScreenHandler m_showRewards;
};

}
