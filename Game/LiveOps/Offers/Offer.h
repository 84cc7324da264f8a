#pragma once

#include "Game/LiveOps/FeaturePopupController.h"
#include "Game/LiveOps/Offers/OfferPurchaseService.h"
#include "Game/LiveOps/Offers/OfferTimer.h"

namespace Game::LiveOps::inline Offers {

enum class OfferActivationResult : int32_t { NotActive, Continued, NewShow };
ENUM_NAMES(OfferActivationResult, NotActive, Continued, NewShow)

// The numbers are stored in the save, so keep the order.
enum class OfferFinishReason : int32_t { None, Purchased, Expired };
ENUM_NAMES(OfferFinishReason, None, Purchased, Expired)

struct OfferNames {
    std::string_view logTag;     // "[starter_offer]"
    std::string_view timerLog;   // "[StarterOfferService] ", before the log lines of the countdown
    std::string_view popupName;  // "Starter offer", for the log. Empty if the offer overrides Popup
};

// Base of an offer. An offer is on sale for limited times, which are called shows. A show ends when its time is up or
// with a purchase.
class Offer : protected FeaturePart {
public:
    Offer(Engine::Container& services, const OfferNames& names);
    virtual ~Offer() = default;

    // Whether the player meets the conditions of the offer.
    virtual bool IsAvailable() const = 0;
    virtual bool HasActiveOfferShow() const = 0;
    // The show for the countdown. It may already be over.
    virtual std::optional<OfferShow> GetShow() const = 0;
    // Whether a show is running or should begin now.
    virtual OfferActivationResult EvaluateActivation() const = 0;
    // Begins a show if EvaluateActivation returns `NewShow`. Returns the same result.
    virtual OfferActivationResult TryActivate() = 0;
    // `Expired` never replaces `Purchased`, and is only saved while the server's time is known.
    virtual void FinishOfferShow(OfferFinishReason reason);

    // The product that is on sale now. Empty for an offer that sells several products side by side.
    virtual std::string GetProductId() const { return {}; }
    // Whether the purchase of this product has ended the running show. Called after the player has got the product.
    virtual bool HasEndedShow(std::string_view productId) const = 0;
    // Called when the player presses the buy button in the window of a lost level.
    virtual Task<> OnPurchaseRequested(std::string placement) { return m_purchases.PurchaseItem(std::move(placement)); }

    // Called when a view of the offer opens or is refreshed. Returns false if no show is running, or if the server's
    // time is unknown.
    virtual bool StartTimer();

    std::string_view NameForLog() const { return m_logTag; }
    GameplayOfferNotifier& Notifier() { return m_notifier; }
    OfferTimer& Timer() { return m_timer; }
    OfferPurchaseService& Purchases() { return m_purchases; }
    virtual FeaturePopupController& Popup() { return m_popup; }

    // The server's time. Empty while it is unknown.
    std::optional<UtcTime> Now() const { return m_timer.CurrentTime(); }

protected:
    // The OfferFinishReason of the last show, as it is stored in the save.
    virtual int32_t& FinishReasonType() const = 0;

    bool IsPurchased() const { return FinishReasonType() == static_cast<int32_t>(OfferFinishReason::Purchased); }
    // Whether coins are enabled, the player has passed the level `startAfterLevel` and, with `notPaid`, has never
    // bought anything. During a show, `notPaid` is ignored.
    bool MeetsConditions(int32_t startAfterLevel, bool notPaid, bool hasActiveShow) const;

private:
    const std::string_view m_logTag;
    GameplayOfferNotifier m_notifier;
    OfferTimer m_timer;
    OfferPurchaseService m_purchases;
    FeaturePopupController m_popup;
};

}
