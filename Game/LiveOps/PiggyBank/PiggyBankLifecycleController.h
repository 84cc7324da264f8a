#pragma once

#include "Game/LiveOps/Offers/OfferLifecycleController.h"
#include "Game/LiveOps/PiggyBank/PiggyBankPopupController.h"
#include "Game/LiveOps/PiggyBank/PiggyBankRewardProvider.h"
#include "Game/LiveOps/PiggyBank/PiggyBankTimer.h"
#include "Game/LiveOps/WeeklyPeriod.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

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

    // The hours of the first bank count for ever.
    EventRun Run() const;
    void LogPeriod(UtcTime now, const Period& period) const;
    bool IsActivated(const Period& period) const;
    bool HasNextInPeriod() const;
    void BeginShow();
    void RepairContent();

    int32_t& FinishReasonType() const override { return Bank().finishReasonType; }
    Saves::PiggyBankData& Bank() const { return Data<Saves::PiggyBankData>(); }

    PiggyBankRewardProvider& m_rewards = Get();
    PiggyBankPopupController& m_popup = Get();
};

}
