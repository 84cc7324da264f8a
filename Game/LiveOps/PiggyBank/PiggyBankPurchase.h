#pragma once

#include "Game/LiveOps/Offers/OfferPurchaseService.h"
#include "Game/LiveOps/Offers/OfferRewardProcessor.h"
#include "Game/LiveOps/PiggyBank/PiggyBankLifecycleController.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::PiggyBank {

class PiggyBankPurchaseService : public OfferPurchaseService {
public:
    explicit PiggyBankPurchaseService(Engine::Container& services)
        : OfferPurchaseService(services, services.Get<PiggyBankNotifier>(), LogTag) {}

    std::string GetProductId() const override { return Get<Configuration::PiggyBankConfig>().id; }

private:
    bool HasEndedShow(std::string_view productId) const override {
        return productId == GetProductId() &&
               Data<Saves::PiggyBankData>().finishReasonType == static_cast<int32_t>(OfferFinishReason::Purchased);
    }
};

// Gives what is in the bank. The coins stay in it, for the next one of the week.
class PiggyBankRewardProcessor : public OfferRewardProcessor {
public:
    explicit PiggyBankRewardProcessor(Engine::Container& services) : OfferRewardProcessor(services, "piggy_bank") {}

    bool Excludes(std::string_view productId) const override {
        return !productId.empty() && productId == Get<Configuration::PiggyBankConfig>().id;
    }

private:
    std::vector<GameRewardEntry> GetRewards(std::string_view productId) const override {
        return Get<PiggyBankRewardProvider>().GetPackContent(productId);
    }
    // The week in which it came.
    std::string GetShow(std::string_view) const override {
        return std::to_string(Data<Saves::PiggyBankData>().lastTimeOfferShown.Stored());
    }
    void OnGiven(std::string_view show) override {
        if (show == GetShow({})) Get<PiggyBankLifecycleController>().FinishOfferShow(OfferFinishReason::Purchased);
    }
};

}
