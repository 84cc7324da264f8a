#pragma once

#include "Game/LiveOps/DecoyOffer/DecoyOfferRewardProvider.h"
#include "Game/LiveOps/Offers/OfferLifecycleController.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::DecoyOffer {

// Tells the button and the popup of the packs what becomes of the offer.
struct DecoyOfferNotifier : GameplayOfferNotifier {};

// Counts to the end of the while for which the packs are sold.
class DecoyOfferTimer : public OfferTimer {
public:
    explicit DecoyOfferTimer(Engine::Container& services)
        : OfferTimer(services, services.Get<DecoyOfferNotifier>(), "[DecoyOfferService] ") {}

    bool TryStartTimer(const DecoyOfferScheduleDto& schedule) {
        return StartTimer(schedule.start, std::chrono::duration<double>(schedule.duration).count());
    }
};

// A show lasts as long as the event with which it began. Each one is counted, and there are only so many.
class DecoyOfferLifecycleController : public OfferLifecycleController {
public:
    explicit DecoyOfferLifecycleController(Engine::Container& services)
        : OfferLifecycleController(services, services.Get<DecoyOfferTimer>(), LogTag) {}

    // While the time is not known, nothing speaks against it, and nothing begins.
    bool IsAvailable() const override;
    bool HasActiveOfferShow() const override;
    // When the last show began and ends; nothing if there was none, or the configuration does not know it any more.
    std::optional<DecoyOfferScheduleDto> GetShownScheduleItem() const;

    OfferActivationResult EvaluateActivation() const override;
    OfferActivationResult TryActivate() override;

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
    DecoyOfferTimer& m_countdown = Get<DecoyOfferTimer>();
};

}
