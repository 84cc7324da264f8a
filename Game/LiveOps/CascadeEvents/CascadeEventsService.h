#pragma once

#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventKinds.h"
#include "Game/LiveOps/Events/TokenStages.h"
#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/Services/Interface/LiveOps/ICascadeEventService.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"

namespace Game::LiveOps::CascadeEvents {

using Services::LiveOps::CascadeEventFlowDecision;
using Services::Windows::CascadeEventsBarPayload;

// A weekly event in which levels give crowns. Most names in the code call them tokens. Crowns fill one stage after
// another, and each stage has a prize. Two kinds of the event take turns: one gives crowns for completed categories,
// the other for golden cards. A level counts for the event during which it was started. The player gets a prize when
// the bar on the main screen shows the full stage, or at the latest when the event ends.
class CascadeEventsService : public WeeklyEvent,
                             public Services::LiveOps::ICascadeEventService,
                             public Board::ICascadeEventStatus,
                             public Board::ICascadeEventProgressTrigger {
public:
    explicit CascadeEventsService(Engine::Container& services);

    Task<> InitializeAsync() override;
    // Also true between two events and before the player has reached the minimum level, because the bar is visible at
    // these times, too.
    bool IsAvailable() const override { return IsEnabled(); }

    // ---- Calls from the main screen
    void InitializeService(bool isLevelInProgress) override;
    CascadeEventFlowDecision EvaluateFlowDecision(bool isLevelInProgress) override;
    bool TryScheduleNextEvent(bool isLevelInProgress) override;
    Task<bool> TryScheduleNextEventOnCurrentEventEndWithRewards(Engine::TaskSource<> rewardsApplied,
                                                                std::function<void()> onScheduled) override;
    Task<bool> ShowCurrentEventPopup(Engine::TaskSource<Services::Windows::CascadePopupUserDecision> decision) override;

    // ---- State of the event
    Board::ActiveEventContext GetActiveEventContext() const override;
    bool HasActiveEvent() const override { return IsAvailableAndSynced() && TakesPart(); }
    bool IsAvailableAndSynced() const override { return IsEnabled() && m_liveOps.IsEnabled(m_id) && Now(); }
    bool IsAvailableForLevel(int32_t levelNumber) const override;
    bool ShouldPreventTokenLoss() const override { return HasActiveEvent() && Crowns().levelTokens > 0; }
    std::string CascadeEventId() const override { return HasActiveEvent() ? *Crowns().activeEventId : ""; }
    Board::CascadeEventFinalizedLevelProgressData FinalizedLevelProgress() const override { return m_lastLevel; }
    // The seconds until the end of the event. If all stages are full, the seconds until the next event.
    float EventTimeLeft() const override;

    // ---- Levels
    void OnLevelEnter() override;
    void OnLevelStarted() override;
    void OnLevelExit() override;
    void OnLevelCompleted(bool noRestarts) override;
    void OnEventTokenEarned(bool noRestarts) override;
    void OnLevelRestarted() override;

    // ---- The bar
    // The state of the bar, with the progress that it has not shown yet.
    CascadeEventsBarPayload PrepareAndReturnCurrentBarPayload() const;
    // Like PrepareAndReturnCurrentBarPayload, but also sets `willCompleteAfterAnimation`.
    CascadeEventsBarPayload PrepareAndReturnRewardsBarPayload() const;
    // The caller plays the animation in which the prize flies to its counter.
    void ClaimNextStageRewardAndSave();
    // Call this when the bar has shown all new crowns. Gives all prizes that are left, and completes the event if all
    // its stages are full.
    void FinalizeRewardsCycleAndSave();

private:
    enum class Arrives : uint8_t { AtOnce, Flying };

    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const override;
    bool MayBegin(Occasion occasion) const override;
    bool ContinuesAfterTimeUp() const override { return m_isLevelInProgress || !Crowns().stagesData.empty(); }
    bool WasLastRunOfSameKind(const Period& period) const override;
    void Begin(const Period& period) override;
    void End() override { Crowns().activeEventId = ""; }
    void OnHome() override;

    // The event that runs in `period`, which is a result of `FindPeriod`.
    const CascadeEventDomainData& EventIn(const Period& period) const;
    Saves::CascadeEventsProgressData& Crowns() const { return Data<Saves::CascadeEventsData>().progressData; }
    // Only valid while there is an event.
    const Saves::CascadeEventDomainSaveData& Rules() const { return *Crowns().domainSaveData; }
    bool IsEveryStageFull() const { return Crowns().currentStageIndex >= std::ssize(Rules().stages); }
    bool CanCollectCrowns() const { return HasActiveEvent() && !Crowns().isCompleted; }
    int32_t MinLevel() const;
    // Stops the collecting of crowns if the event's time is up. Not called during a level, so a level that began in
    // time still gives its crowns.
    void BlockIfTimeIsUp();

    // Returns false if there is no prize to give.
    bool GiveNextPrize(Arrives arrives);
    // Also completes the event if all its stages are full.
    void GiveRemainingPrizes();
    void TrackFilledStages(const std::vector<StageFill>& filled, int32_t crowns) const;
    void TrackCollectedCrowns(bool noRestarts) const;
    Services::Windows::CascadeEventRewardData ShowReward(size_t stage) const;
    Services::Windows::CascadeBarStageData DescribeStage(size_t stage, int32_t from, int32_t to) const;

    std::vector<CascadeEventDomainData> m_events;
    bool m_isLevelInProgress = false;  // also true while an unfinished level can be continued
    Board::CascadeEventFinalizedLevelProgressData m_lastLevel;
};

}
