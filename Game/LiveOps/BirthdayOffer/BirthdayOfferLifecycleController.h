#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferRewardProvider.h"
#include "Game/LiveOps/Offers/OfferLifecycleController.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"

namespace Game::LiveOps::BirthdayOffer {

struct BirthdayOfferNotifier : GameplayOfferNotifier {};

// Counts down to the end of a show. To begin the same countdown again tells those who have just come how much is left.
class BirthdayOfferTimer : public OfferTimer {
public:
    explicit BirthdayOfferTimer(Engine::Container& services);
    bool StartTimer(StoredTime start, double durationSeconds) override;
};

// A show of an edition begins when the player comes home within one of its windows, and lasts for a fixed time, also past the
// end of the window. It may come back after a while. An edition that was bought never does.
class BirthdayOfferLifecycleController : public OfferLifecycleController {
public:
    struct Activation {
        OfferActivationResult result = OfferActivationResult::NotActive;
        BirthdayOfferScheduleDto schedule;  // of the show that goes on or would begin
    };

    explicit BirthdayOfferLifecycleController(Engine::Container& services);

    // While the time is not known, nobody can say no.
    bool IsAvailable() const override;
    // The show that runs. One that was bought counts until its time is over.
    std::optional<BirthdayOfferScheduleDto> HasActiveOffer() const;
    // The same, unless it was bought.
    std::optional<BirthdayOfferScheduleDto> GetOfferForSale() const;
    bool HasActiveOfferShow() const override { return HasActiveOffer().has_value(); }

    Activation Evaluate() const;
    OfferActivationResult EvaluateActivation() const override { return Evaluate().result; }
    // Also notes which shows have ended.
    OfferActivationResult TryActivate() override;

    // An edition that was bought stays so.
    void FinishOffer(const std::string& editionId, OfferFinishReason reason);
    // The show that began last.
    void FinishOfferShow(OfferFinishReason reason) override;

protected:
    int32_t& FinishReasonType() const override { return m_editions.FindLatest()->finishReasonType; }

private:
    std::optional<BirthdayOfferScheduleDto> GetActiveShow(const BirthdayOfferEditionState& state) const;
    std::optional<BirthdayOfferScheduleDto> TryFindEligibleEditionForNewShow() const;
    void BeginShow(const BirthdayOfferScheduleDto& show);
    void FinishExpiredEditions();

    BirthdayOfferEditionStateProvider& m_editions = Get();
    BirthdayOfferAvailabilityProvider& m_availability = Get();
    BirthdayOfferScheduleProvider& m_schedule = Get();
    BirthdayOfferRewardProvider& m_rewards = Get();
    Services::Notifications::NotificationRequests& m_notifications = Get();
};

}
