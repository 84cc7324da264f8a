#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferRewardProvider.h"
#include "Game/LiveOps/Offers/Offer.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"

namespace Game::LiveOps::BirthdayOffer {

// Names of the parts of this offer that Offer owns.
using BirthdayOfferNotifier = GameplayOfferNotifier;
using BirthdayOfferTimer = OfferTimer;
using BirthdayOfferPurchaseService = OfferPurchaseService;

// An offer for the game's birthday. A show of an edition begins when the player comes to the main screen within one of
// the edition's windows. It lasts for a fixed time, also past the end of the window, and may come back after a while. An
// edition that was bought never comes back.
class BirthdayOfferLifecycleController : public Offer {
public:
    struct Activation {
        OfferActivationResult result = OfferActivationResult::NotActive;
        BirthdayOfferScheduleDto schedule;  // the running show, or the one that would begin
    };

    explicit BirthdayOfferLifecycleController(Engine::Container& services)
        : Offer(services, {.logTag = LogTag, .timerLog = LogTag}) {}

    // True while the server's time is not known.
    bool IsAvailable() const override;
    // The running show. After a purchase it counts until its time is up.
    std::optional<BirthdayOfferScheduleDto> HasActiveOffer() const;
    // The same, unless it was bought.
    std::optional<BirthdayOfferScheduleDto> GetOfferForSale() const;
    bool HasActiveOfferShow() const override { return HasActiveOffer().has_value(); }
    std::optional<OfferShow> GetShow() const override { return HasActiveOffer(); }

    Activation Evaluate() const;
    OfferActivationResult EvaluateActivation() const override { return Evaluate().result; }
    // Also marks expired shows as finished.
    OfferActivationResult TryActivate() override;

    // A purchase is final.
    void FinishOffer(const std::string& editionId, OfferFinishReason reason);
    // Finishes the show that began last.
    void FinishOfferShow(OfferFinishReason reason) override;

    // Continues a countdown that runs to the same end, and fires TimerStart for new subscribers.
    bool StartTimer() override;

    std::string GetProductId() const override;
    bool HasEndedShow(std::string_view productId) const override;
    // Also sends the analytics event of the button: the box below a lost level has no analytics of its own.
    Task<> OnPurchaseRequested(std::string placement) override;
    FeaturePopupController& Popup() override;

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
