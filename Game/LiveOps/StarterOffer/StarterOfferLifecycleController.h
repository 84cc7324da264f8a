#pragma once

#include "Game/LiveOps/Offers/Offer.h"
#include "Game/LiveOps/StarterOffer/StarterOfferRewardProvider.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::Services::Configuration {
struct StarterOfferConfig;
}

namespace Game::LiveOps::StarterOffer {

using StarterOfferNotifier = GameplayOfferNotifier;
using StarterOfferTimer = OfferTimer;
using StarterOfferPurchaseService = OfferPurchaseService;
using StarterOfferPopupController = FeaturePopupController;

// Packs for new players, one after another. Each pack is on sale for some time (a show). The next one follows after a
// pause. After a purchase, no more packs are offered.
class StarterOfferLifecycleController : public Offer {
public:
    explicit StarterOfferLifecycleController(Engine::Container& services)
        : Offer(services, {.logTag = LogTag, .timerLog = TimerLog, .popupName = "Starter offer"}) {}

    bool IsAvailable() const override;
    bool HasActiveOfferShow() const override;
    std::optional<OfferShow> GetShow() const override;
    OfferActivationResult EvaluateActivation() const override;
    OfferActivationResult TryActivate() override;
    bool StartTimer() override;

    std::string GetProductId() const override { return m_rewards.GetCurrentProductId(); }
    bool HasEndedShow(std::string_view productId) const override { return m_rewards.IsStarterPack(productId); }

private:
    static constexpr std::string_view TimerLog = "[StarterOfferService] ";

    Saves::StarterOfferData& Saved() const { return Data<Saves::StarterOfferData>(); }
    int32_t& FinishReasonType() const override { return Saved().finishReasonType; }
    // The time since the beginning of the last show. -1 while the server's time is unknown. Larger than any duration if
    // there was no show yet.
    int32_t SecondsSinceLastShow() const;

    std::optional<StarterOfferRewardProvider::Showable> FindNextShow() const;
    void RepairSavedOfferType();
    void RestoreContent();
    void StartShow(const StarterOfferRewardProvider::Showable& offer);
    void FinishIfLast();

    const Configuration::StarterOfferConfig& m_config = Get();
    StarterOfferRewardProvider& m_rewards = Get();
};

}
