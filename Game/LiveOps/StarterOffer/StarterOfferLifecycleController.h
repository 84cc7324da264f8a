#pragma once

#include "Game/LiveOps/OfferLifecycleController.h"
#include "Game/LiveOps/StarterOffer/StarterOfferRewardProvider.h"

namespace Game::LiveOps::StarterOffer {

// All that shows the offer subscribes here.
struct StarterOfferNotifier : GameplayOfferNotifier {};

// Counts from the beginning of the show.
class StarterOfferTimer : public OfferTimer {
public:
    explicit StarterOfferTimer(Engine::Container& services);

    int32_t SecondsSinceLastShow() const { return SecondsSince(Data().starterOfferData.lastTimeOfferShown); }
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
    Saves::StarterOfferData& Saved() const { return Data().starterOfferData; }
    int32_t& FinishReasonType() const override { return Saved().finishReasonType; }

    // Nothing if none is due.
    std::optional<StarterOfferRewardProvider::Showable> FindNextShow() const;
    void RepairSavedOfferType();
    void RestoreContent();
    void StartShow(const StarterOfferRewardProvider::Showable& offer);
    void FinishIfLast();

    const Configuration::StarterOfferConfig& m_config = m_configs.starterOfferConfig;
    StarterOfferRewardProvider& m_rewards = Get();
};

}
