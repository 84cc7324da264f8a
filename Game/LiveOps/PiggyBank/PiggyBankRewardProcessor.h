#pragma once

#include "Game/LiveOps/Offers/OfferRewardProcessor.h"
#include "Game/LiveOps/PiggyBank/PiggyBankLifecycleController.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::PiggyBank {

// Gives the rewards of a bought bank. The number of coins in the save is not reset, because the second bank of the week
// begins with it.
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
    // The start of the bank's week.
    std::string GetShow(std::string_view) const override {
        return std::to_string(Data<Saves::PiggyBankData>().lastTimeOfferShown.Stored());
    }
    void OnGiven(std::string_view show) override {
        if (show == GetShow({})) Get<PiggyBankLifecycleController>().FinishOfferShow(OfferFinishReason::Purchased);
    }
};

}
