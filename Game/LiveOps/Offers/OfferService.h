#pragma once

#include "Game/LiveOps/LiveOpsModule.h"
#include "Game/LiveOps/Offers/Offer.h"

namespace Game::Services::Configuration {
struct ReviveConfig;
}

namespace Game::LiveOps::inline Offers {

// Enables and disables an offer, decides when its popup opens, and ends the offer after a purchase or when its time is
// up.
class OfferService : public LiveOpsModule {
public:
    // `id` is the id of the offer in `LiveOps.json` and of its button.
    OfferService(Engine::Container& services, std::string_view id, Offer& offer);

    // Whether the offer was on sale at the last check, for example before its popup opened.
    bool IsOfferActive() const { return m_isOfferActive; }
    bool IsAvailable() const override;

    // Begins a show of the offer if one is due, and returns whether the popup may open. The popup opens automatically
    // once in each show, and again after a restart of the game. After a tap on the button (`isWidget`) it opens
    // whenever the offer is on sale.
    Task<bool> CanOpenPopupAsync(bool isWidget);

    Task<> EnableAsync() override;
    Task<> DisableAsync() override;

protected:
    // Ends when the player or the game closes the popup.
    template <Services::Windows::AwaitablePayload TPayload>
    Task<> OpenPopupAsync(Velmora::Windows::WindowId window, TPayload payload) {
        co_await m_offer.Popup().ShowPopupAsync(window, std::move(payload), [this] { m_offer.StartTimer(); });
        m_isActiveOfferShown = true;
    }
    // Remembers and returns whether the offer is on sale.
    bool UpdateActivation(OfferActivationResult activation);

    // Saves that a purchase has ended the show. Also closes the popup and notifies the views.
    virtual void FinishPurchased();

    // Called when a purchase has ended the show. By default calls FinishPurchased and disables the offer.
    virtual void OnPurchaseCompleted(const std::string& productId);
    virtual void OnTimerEnd();

    // Whether the window of a lost level may show the offer. `reviveCoins` is the price for continuing the level.
    bool IsAvailableOnRevive(const Configuration::ReviveConfig& config, int32_t reviveCoins) const;

    void Forget() { m_isOfferActive = m_isActiveOfferShown = false; }

    Offer& m_offer;
    bool m_isOfferActive = false;
    bool m_isActiveOfferShown = false;  // the popup no longer opens automatically in this show

private:
    Engine::EventBinder m_events;
};

}
