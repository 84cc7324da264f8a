#pragma once

#include "Game/LiveOps/LiveOpsModule.h"
#include "Game/LiveOps/Offers/Offer.h"

namespace Game::Services::Configuration {
struct ReviveConfig;
}

namespace Game::LiveOps::inline Offers {

// Switches an offer on and off, decides when its popup opens, and ends it after a purchase or when its time is up. The
// derived class is the interface of the offer for the rest of the game.
class OfferService : public LiveOpsModule {
public:
    // `id` is that of the offer in `LiveOps.json` and of its button.
    OfferService(Engine::Container& services, std::string_view id, Offer& offer);

    // The offer was on when its popup was last asked for.
    bool IsOfferActive() const { return m_isOfferActive; }
    bool IsAvailable() const override;

    // Begins or continues the show that is due, and says whether the popup may open. By itself it opens once for each show and
    // start of the game; a tap on the button (`isWidget`) always opens it.
    Task<bool> CanOpenPopupAsync(bool isWidget);

    Task<> EnableAsync() override;
    // Called after a purchase, and when the configuration withdraws the offer.
    Task<> DisableAsync() override;

protected:
    // Opens the popup, and starts the countdown when it is fully visible. Ends when the popup has closed.
    template <Services::Windows::AwaitablePayload TPayload>
    Task<> OpenPopupAsync(Velmora::Windows::WindowId window, TPayload payload) {
        co_await m_offer.Popup().ShowPopupAsync(window, std::move(payload), [this] { m_offer.StartTimer(); });
        m_isActiveOfferShown = true;
    }
    // Stores what is active now, and says whether anything is. A new show opens its popup by itself once more.
    bool Follow(OfferActivationResult activation);

    // Ends the show that was bought, and tells all views.
    virtual void FinishPurchased();

    // A purchase has ended the show. By default this switches the offer off for good.
    virtual void OnPurchaseCompleted(const std::string& productId);
    virtual void OnTimerEnd();

    // Whether the offer appears below a lost level, where going on costs `reviveCoins`.
    bool IsAvailableOnRevive(const Configuration::ReviveConfig& config, int32_t reviveCoins) const;

    // Nothing is on offer any more.
    void Forget() { m_isOfferActive = m_isActiveOfferShown = false; }

    Offer& m_offer;
    bool m_isOfferActive = false;
    bool m_isActiveOfferShown = false;  // its popup, since the show or the game has started

private:
    Engine::EventBinder m_events;
};

}
