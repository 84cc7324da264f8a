#pragma once

#include "Game/LiveOps/FeaturePopupController.h"
#include "Game/LiveOps/LiveOpsModule.h"
#include "Game/LiveOps/Offers/OfferLifecycleController.h"
#include "Game/LiveOps/Offers/OfferPurchaseService.h"

namespace Game::LiveOps::inline Offers {

// The classes of an offer that work together.
struct OfferParts {
    std::string_view id;      // in the configuration, and of its button
    std::string_view logTag;  // "[starter_offer]"
    GameplayOfferNotifier& notifier;
    OfferTimer& timer;
    OfferLifecycleController& lifecycle;
    OfferPurchaseService& purchases;
    FeaturePopupController& popup;
};

// What the rest of the game asks an offer. It ends the offer when its time is up and when it was bought.
class OfferService : public LiveOpsModule {
public:
    OfferService(Engine::Container& services, OfferParts parts);

    // It was on offer when somebody last asked for its popup.
    bool IsOfferActive() const { return m_isOfferActive; }
    bool IsAvailable() const override;
    // Begins the countdown for those who show it.
    virtual void StartTimer() = 0;

    const OfferParts& Parts() const { return m_parts; }

    Task<> EnableAsync() override;
    // It was bought, or the configuration takes it back.
    Task<> DisableAsync() override;

protected:
    // Takes note of what the lifecycle has begun, and says whether there is an offer. A new one shows its popup by itself once
    // more.
    bool Follow(OfferActivationResult activation);

    // Ends the offer that was bought, and has everybody know.
    virtual void FinishPurchased();

    // One of its products was bought. By itself that switches the offer off for good.
    virtual void OnPurchaseCompleted(const std::string& productId);
    virtual void OnTimerEnd();

    // There is nothing on offer any more.
    void Forget() { m_isOfferActive = m_isActiveOfferShown = false; }

    bool m_isOfferActive = false;
    bool m_isActiveOfferShown = false;  // its popup, since it began or the game was started

private:
    const OfferParts m_parts;
    Engine::EventBinder m_events;
};

}
