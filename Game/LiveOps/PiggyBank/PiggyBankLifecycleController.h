#pragma once

#include "Game/LiveOps/OfferLifecycleController.h"
#include "Game/LiveOps/PiggyBank/PiggyBankPopupController.h"
#include "Game/LiveOps/PiggyBank/PiggyBankRewardProvider.h"
#include "Game/LiveOps/PiggyBank/PiggyBankTimer.h"
#include "Game/LiveOps/WeeklyPeriod.h"
#include "Game/Services/Purchases/IAPTransactionsRepository.h"

namespace Game::LiveOps::PiggyBank {

// A bank comes every week and is empty. Whoever buys it gets a second one in that week, and what lay in the first lies in it.
class PiggyBankLifecycleController : public OfferLifecycleController {
public:
    explicit PiggyBankLifecycleController(Engine::Container& services);

    bool IsAvailable() const override;
    bool HasActiveOfferShow() const override;
    OfferActivationResult EvaluateActivation() const override;
    OfferActivationResult TryActivate() override;

    // The week that runs now, by the hours of the first one that the player ever had: a journey does not move it.
    std::optional<Period> TryGetCurrentSchedulePeriod() const;

private:
    static constexpr int32_t MaxActivationsPerSchedulePeriod = 2;

    // What a new show begins with.
    struct Show {
        int32_t offerType = 0;
        std::string contentId;
        int32_t activations = 1;
        int32_t earnedCoins = 0;
    };

    double GetResolutionOffsetHours() const;
    bool IsActivated(const Period& period) const;
    bool HasNextInPeriod() const;
    // The player has asked for the bank, and the store has not answered yet. That may take into the next week.
    bool IsPurchaseUnanswered() const;

    Show GetNextShow(bool isNewPeriod) const;
    void BeginShow();
    void RepairContent();

    int32_t& FinishReasonType() const override { return Bank().finishReasonType; }
    Saves::PiggyBankData& Bank() const { return Data().piggyBankData; }

    PiggyBankRewardProvider& m_rewards = Get();
    PiggyBankPopupController& m_popup = Get();
    const Services::Purchases::IAPTransactionsRepository& m_transactions = Get();
};

}
