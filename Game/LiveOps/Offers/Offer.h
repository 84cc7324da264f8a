#pragma once

#include "Game/LiveOps/FeaturePopupController.h"
#include "Game/LiveOps/Offers/OfferPurchaseService.h"
#include "Game/LiveOps/Offers/OfferTimer.h"

namespace Game::LiveOps::inline Offers {

enum class OfferActivationResult : int32_t { NotActive, Continued, NewShow };
ENUM_NAMES(OfferActivationResult, NotActive, Continued, NewShow)

// Why a show is over. The save stores the number.
enum class OfferFinishReason : int32_t { None, Purchased, Expired };
ENUM_NAMES(OfferFinishReason, None, Purchased, Expired)

struct OfferNames {
    std::string_view logTag;     // "[starter_offer]"
    std::string_view timerLog;   // "[StarterOfferService] ", before the log lines of the countdown
    std::string_view popupName;  // "Starter offer", for the log. Empty if the offer overrides Popup
};

// Base of an offer. An offer comes in shows: a show begins, can be bought for some time, and ends with a purchase or when its
// time is up. The derived class says
// - which show is due: it works that out at every call from save, configuration and server time, and keeps nothing in memory;
// - what is on sale in it;
// - which purchases end it.
// This class has what every offer needs for that: notifier, countdown, purchases and popup.
class Offer : protected FeaturePart {
public:
    Offer(Engine::Container& services, const OfferNames& names);
    virtual ~Offer() = default;

    // Whether this player may have the offer at all.
    virtual bool IsAvailable() const = 0;
    virtual bool HasActiveOfferShow() const = 0;
    // The show to count down. None if there is none, or if the configuration no longer has it.
    virtual std::optional<OfferShow> GetShow() const = 0;
    // Which show is due now. Changes nothing.
    virtual OfferActivationResult EvaluateActivation() const = 0;
    // Begins the show that is due, or goes on with the running one.
    virtual OfferActivationResult TryActivate() = 0;
    // Notes in the save that the show is over. A purchase is noted at any time and is final; an expired show only when the
    // server's time is known.
    virtual void FinishOfferShow(OfferFinishReason reason);

    // The product on sale now. Empty for an offer that sells several products side by side.
    virtual std::string GetProductId() const { return {}; }
    // Whether this product, which the player has just got, was sold by the running show and has ended it.
    virtual bool HasEndedShow(std::string_view productId) const = 0;
    // A view other than the popup asks to buy, such as the box below a lost level.
    virtual Task<> OnPurchaseRequested(std::string placement) { return m_purchases.PurchaseItem(std::move(placement)); }

    // Starts the countdown of the show. Views of the offer call it when they open. False if there is nothing to count.
    virtual bool StartTimer();

    std::string_view NameForLog() const { return m_logTag; }
    // Views of the offer subscribe here.
    GameplayOfferNotifier& Notifier() { return m_notifier; }
    OfferTimer& Timer() { return m_timer; }
    OfferPurchaseService& Purchases() { return m_purchases; }
    // Override this if the offer has a popup controller of its own.
    virtual FeaturePopupController& Popup() { return m_popup; }

    // The server's time. None until it has arrived.
    std::optional<UtcTime> Now() const { return m_timer.CurrentTime(); }

protected:
    // Place of the last show's OfferFinishReason in the save.
    virtual int32_t& FinishReasonType() const = 0;

    bool IsPurchased() const { return FinishReasonType() == static_cast<int32_t>(OfferFinishReason::Purchased); }
    // The conditions that most offers have: the player is past a level, and with `notPaid` has never bought anything. A running
    // show goes on after a purchase of something else.
    bool MeetsConditions(int32_t startAfterLevel, bool notPaid, bool hasActiveShow) const;

private:
    const std::string_view m_logTag;
    GameplayOfferNotifier m_notifier;
    OfferTimer m_timer;
    OfferPurchaseService m_purchases;
    FeaturePopupController m_popup;
};

}
