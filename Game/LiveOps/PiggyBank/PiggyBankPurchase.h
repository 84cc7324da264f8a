#pragma once

#include "Game/LiveOps/OfferPurchaseService.h"
#include "Game/LiveOps/OfferRewardProcessor.h"
#include "Game/LiveOps/PiggyBank/PiggyBankLifecycleController.h"

namespace Game::LiveOps::PiggyBank {

class PiggyBankPurchaseService : public OfferPurchaseService {
public:
    explicit PiggyBankPurchaseService(Engine::Container& services)
        : OfferPurchaseService(services, services.Get<PiggyBankNotifier>(), LogTag) {}

    std::string GetProductId() const override { return m_configs.piggyBankConfig.id; }

private:
    bool HasEndedShow(std::string_view productId) const override {
        return productId == GetProductId() &&
               Data().piggyBankData.finishReasonType == static_cast<int32_t>(OfferFinishReason::Purchased);
    }
};

// Gives what is in the bank. The coins stay in it, for the next one of the week.
class PiggyBankRewardProcessor : public OfferRewardProcessor {
public:
    explicit PiggyBankRewardProcessor(Engine::Container& services) : OfferRewardProcessor(services, "piggy_bank") {}

    bool Excludes(std::string_view productId) const override {
        return !productId.empty() && productId == m_configs.piggyBankConfig.id;
    }

private:
    std::vector<GameRewardEntry> GetRewards(std::string_view productId) const override {
        return Get<PiggyBankRewardProvider>().GetPackContent(productId);
    }
    // The week in which it came.
    std::string GetShow(std::string_view) const override {
        return std::to_string(Data().piggyBankData.lastTimeOfferShown.Stored());
    }
    void OnGiven(std::string_view show) override {
        if (show == GetShow({})) Get<PiggyBankLifecycleController>().FinishOfferShow(OfferFinishReason::Purchased);
    }
};

}
