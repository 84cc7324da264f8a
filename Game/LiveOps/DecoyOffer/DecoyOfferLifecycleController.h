#pragma once

#include "Game/LiveOps/DecoyOffer/DecoyOfferRewardProvider.h"
#include "Game/LiveOps/Offers/Offer.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::DecoyOffer {

using DecoyOfferNotifier = GameplayOfferNotifier;
using DecoyOfferTimer = OfferTimer;
using DecoyOfferPurchaseService = OfferPurchaseService;
using DecoyOfferPopupController = FeaturePopupController;

// An offer of several packs side by side. The weaker packs are decoys that make the best one attractive. A period in
// which the player gets the offer is called a show.
class DecoyOfferLifecycleController : public Offer {
public:
    explicit DecoyOfferLifecycleController(Engine::Container& services)
        : Offer(services, {.logTag = LogTag, .timerLog = "[DecoyOfferService] ", .popupName = "Decoy offer"}) {}

    // Also returns true while the server's time is unknown, but no show begins then.
    bool IsAvailable() const override;
    bool HasActiveOfferShow() const override;
    std::optional<OfferShow> GetShow() const override;

    OfferActivationResult EvaluateActivation() const override;
    OfferActivationResult TryActivate() override;

    bool HasEndedShow(std::string_view productId) const override {
        return m_rewards.HasActiveOfferProduct(productId) && IsPurchased();
    }

private:
    Saves::DecoyOfferData& Saved() const { return Data<Saves::DecoyOfferData>(); }
    int32_t& FinishReasonType() const override { return Saved().finishReasonType; }
    OfferActivationResult EvaluateActivationInternal() const;
    std::string Describe(const DecoyOfferScheduleDto& schedule) const;
    bool IsShowAllowedByTheNumberOfAttempts() const { return Saved().showTimesCount < m_config.totalShows; }
    void StartShow(const DecoyOfferScheduleDto& schedule);
    void WaitForNextShow();

    const Configuration::DecoyOfferConfig& m_config = Get();
    const DecoyOfferScheduleProvider& m_schedule = Get<DecoyOfferScheduleProvider>();
    const DecoyOfferRewardProvider& m_rewards = Get<DecoyOfferRewardProvider>();
};

}
