#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferRewardProvider.h"
#include "Game/LiveOps/Offers/Offer.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"

namespace Game::LiveOps::BirthdayOffer {

using BirthdayOfferNotifier = GameplayOfferNotifier;
using BirthdayOfferTimer = OfferTimer;
using BirthdayOfferPurchaseService = OfferPurchaseService;

// An offer for the game's birthday. It has several editions, each with its own dates. When the player comes to the main
// screen on one of these dates, the edition goes on sale for a fixed time, called a show. A show may continue after the
// last date.
class BirthdayOfferLifecycleController : public Offer {
public:
    struct Activation {
        OfferActivationResult result = OfferActivationResult::NotActive;
        BirthdayOfferScheduleDto schedule;  // the running show, or the show that would begin now
    };

    explicit BirthdayOfferLifecycleController(Engine::Container& services)
        : Offer(services, {.logTag = LogTag, .timerLog = LogTag}) {}

    // Whether an edition is on sale or can go on sale now. Also true while the server's time is unknown.
    bool IsAvailable() const override;
    // The running show. After a purchase, it counts as running until its time is up.
    std::optional<BirthdayOfferScheduleDto> HasActiveOffer() const;
    // Like HasActiveOffer, but empty if the edition was bought.
    std::optional<BirthdayOfferScheduleDto> GetOfferForSale() const;
    bool HasActiveOfferShow() const override { return HasActiveOffer().has_value(); }
    std::optional<OfferShow> GetShow() const override { return HasActiveOffer(); }

    Activation Evaluate() const;
    OfferActivationResult EvaluateActivation() const override { return Evaluate().result; }
    OfferActivationResult TryActivate() override;

    // `Expired` never replaces `Purchased`, and is only saved while the server's time is known.
    void FinishOffer(const std::string& editionId, OfferFinishReason reason);
    // Finishes the show that began last.
    void FinishOfferShow(OfferFinishReason reason) override;

    // If the countdown is already running, only fires TimerStart again, for new subscribers.
    bool StartTimer() override;

    std::string GetProductId() const override;
    bool HasEndedShow(std::string_view productId) const override;
    // Called when the player presses the buy button in the window of a lost level. Also sends the analytics event of
    // this button.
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
