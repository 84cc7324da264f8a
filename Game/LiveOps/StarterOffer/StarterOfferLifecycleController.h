#pragma once

#include "Game/LiveOps/Offers/OfferLifecycleController.h"
#include "Game/LiveOps/StarterOffer/StarterOfferRewardProvider.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::Services::Configuration {
struct StarterOfferConfig;
}

namespace Game::LiveOps::StarterOffer {

// All that shows the offer subscribes here.
struct StarterOfferNotifier : GameplayOfferNotifier {};

// Counts from the beginning of the show.
class StarterOfferTimer : public OfferTimer {
public:
    explicit StarterOfferTimer(Engine::Container& services);

    int32_t SecondsSinceLastShow() const { return SecondsSince(Data<Saves::StarterOfferData>().lastTimeOfferShown); }
    using OfferTimer::StartTimer;
    bool StartTimer(int32_t durationSeconds);
};

// Each pack is offered for some time, and the next one after a pause. A purchase ends all of them for good.
class StarterOfferLifecycleController : public OfferLifecycleController {
public:
    explicit StarterOfferLifecycleController(Engine::Container& services);

    bool IsAvailable() const override;
    bool HasActiveOfferShow() const override;
    OfferActivationResult EvaluateActivation() const override;
    OfferActivationResult TryActivate() override;

private:
    Saves::StarterOfferData& Saved() const { return Data<Saves::StarterOfferData>(); }
    int32_t& FinishReasonType() const override { return Saved().finishReasonType; }

    // Nothing if none is due.
    std::optional<StarterOfferRewardProvider::Showable> FindNextShow() const;
    void RepairSavedOfferType();
    void RestoreContent();
    void StartShow(const StarterOfferRewardProvider::Showable& offer);
    void FinishIfLast();

    const Configuration::StarterOfferConfig& m_config = Get();
    StarterOfferRewardProvider& m_rewards = Get();
};

}
