#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasurePhaseState.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureRewardProvider.h"
#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/LiveOps/FeaturePopupController.h"
#include "Game/Services/Interface/Offers/IEndlessTreasureService.h"

namespace Game::LiveOps::EndlessTreasure {

using Services::Offers::EndlessTreasureAnalyticsContext;

class EndlessTreasurePopupController : public FeaturePopupController {
public:
    explicit EndlessTreasurePopupController(Engine::Container& services)
        : FeaturePopupController(services, "Endless treasure") {}
};

enum class EndlessTreasureFinishReason : int32_t { None, Completed, Expired };

// A chain of gifts. A gift is free, requires watching a video, or costs money. Claiming it unlocks the next one. Most
// gifts contain gems, which fill a bar. A full bar gives another gift. The chain ends with its period, or after its
// last gift.
class EndlessTreasureService : public WeeklyEvent, public Services::Offers::IEndlessTreasureService {
public:
    explicit EndlessTreasureService(Engine::Container& services);

    Task<> InitializeAsync() override;
    Task<> DisableAsync() override;
    bool IsAvailable() const override { return TakesPart() && m_chain.HasEvents(); }

    // The popup opens after a tap on the widget (`isWidget`), and once in each period by itself. If the gift of a full
    // bar was not claimed, this function also gives it to the player.
    Task<bool> CanShowPopupAsync(bool isWidget) override;
    Task<> TryShowPopupAsync(std::string placement) override;
    EndlessTreasurePopupState GetPopupState() const;
    EndlessTreasureAnalyticsContext GetAnalyticsContext() const override;

    // Claims the current gift: shows its video or purchase, gives it, and returns whether the player has received it.
    // Only one claim runs at a time. It continues if the caller's task is cancelled.
    //
    // Bought gifts have their own reward screen. For other gifts, the caller updates the counters of coins and lives
    // when the rewards land: see RewardFlights/Landing.h.
    //
    // If there is no network for a purchase, a popup says so. Its "Retry" button calls `retry`.
    Task<bool> TryClaimCurrentStepAsync(std::string placement, std::function<void()> retry = {});
    bool HasPendingMilestoneReward() const { return Treasure().pendingResourceRewardIndex >= 0; }
    // Gives the player the gift of the full bar. Returns false if the bar is not full.
    bool TryClaimCurrentMilestoneReward(const std::string& placement);

    // If the product is the current gift, unlocks the next one.
    void OnProductGiven(std::string_view productId);
    std::string BuildItemContentId(const TreasureAwardConfig* step) const;

    // For testers. ResetPeriodState begins the current chain again. ResetActivationState also forgets the period, so
    // that a new one begins with the first chain.
    void ResetPeriodState();
    void ResetActivationState();
    void CompleteAllSteps();
    void ForceShowPopup();
    void ToggleLayout();

private:
    Saves::EndlessTreasureData& Treasure() const { return Data<Saves::EndlessTreasureData>(); }

    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const override;
    bool MayBegin(Occasion occasion) const override;
    void Begin(const Period& period) override;
    void End() override;
    void OnHome() override;

    void FollowConfiguration();
    void ClaimPendingMilestoneSilently();
    void Finish(EndlessTreasureFinishReason reason);
    void Touch();

    Task<bool> ClaimCurrentStepAsync(std::string placement, std::function<void()> retry);
    Task<bool> WatchVideoAsync() const;
    void GiveStep(const TreasureAwardConfig& step, const std::string& placement, bool isCurrent);
    void FinalizeStepClaim();
    void Give(std::span<const GameRewardEntry> rewards, Services::Rewards::RewardContext context,
              const Saves::EndlessTreasureData& before);

    EndlessTreasureRewardProvider& m_chain = Get();
    EndlessTreasurePhaseState& m_phase = Get();
    EndlessTreasurePopupController& m_popup = Get();
    bool m_isClaiming = false;
    Engine::ServiceTasks m_work;
};

}
