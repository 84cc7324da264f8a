#pragma once

#include "Game/LiveOps/Offers/Offer.h"
#include "Game/LiveOps/PiggyBank/PiggyBankPopupController.h"
#include "Game/LiveOps/PiggyBank/PiggyBankRewardProvider.h"
#include "Game/LiveOps/WeeklyPeriod.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::PiggyBank {

inline constexpr std::string_view LogTag = "[piggy_bank]";

using PiggyBankNotifier = GameplayOfferNotifier;
using PiggyBankTimer = OfferTimer;
using PiggyBankPurchaseService = OfferPurchaseService;

// A bank that fills with coins for won levels. A new, empty bank begins every week. If the player buys it, the next
// bank in the configuration begins in the same week, with as many coins as the first one had.
class PiggyBankLifecycleController : public Offer {
public:
    explicit PiggyBankLifecycleController(Engine::Container& services)
        : Offer(services, {.logTag = LogTag, .timerLog = TimerLog}) {}

    bool IsAvailable() const override;
    bool HasActiveOfferShow() const override;
    std::optional<OfferShow> GetShow() const override;
    OfferActivationResult EvaluateActivation() const override;
    OfferActivationResult TryActivate() override;

    // The current period of the weekly schedule. It uses the time zone in which the player got the very first bank, so
    // that travelling does not move the period.
    std::optional<Period> TryGetCurrentSchedulePeriod() const;

    // Whether won levels add coins although the server's time is unknown, for example because the phone was restarted
    // and is offline.
    bool TakesCoinsWithoutTime() const { return !Now() && !Bank().lastTimeOfferShown.IsNever() && !IsPurchased(); }

    bool StartTimer() override;

    std::string GetProductId() const override { return m_rewards.Config().id; }
    bool HasEndedShow(std::string_view productId) const override { return productId == GetProductId() && IsPurchased(); }
    FeaturePopupController& Popup() override { return m_popup; }

private:
    static constexpr std::string_view TimerLog = "[PiggyBankService] ";
    static constexpr int32_t MaxActivationsPerSchedulePeriod = 2;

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
