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

// Levels bring crowns, and crowns fill one stage after another, each with a prize. Two events take turns: in one of them
// finished categories bring crowns, in the other one golden cards. A level that has begun with one event ends with it, and so do
// prizes that nobody has seen yet.
class CascadeEventsService : public WeeklyEvent,
                             public Services::LiveOps::ICascadeEventService,
                             public Board::ICascadeEventStatus,
                             public Board::ICascadeEventProgressTrigger {
public:
    explicit CascadeEventsService(Engine::Container& services);

    Task<> InitializeAsync() override;
    // Also between two events: the bar says from which level on there are any.
    bool IsAvailable() const override { return IsEnabled(); }

    // ---- What the main screen does with it
    void InitializeService(bool isLevelInProgress) override;
    CascadeEventFlowDecision EvaluateFlowDecision(bool isLevelInProgress) override;
    bool TryScheduleNextEvent(bool isLevelInProgress) override;
    Task<bool> TryScheduleNextEventOnCurrentEventEndWithRewards(Engine::TaskSource<> rewardsApplied,
                                                                std::function<void()> onScheduled) override;
    Task<bool> ShowCurrentEventPopup(Engine::TaskSource<Services::Windows::CascadePopupUserDecision> decision) override;

    // ---- What others see of it
    Board::ActiveEventContext GetActiveEventContext() const override;
    bool HasActiveEvent() const override { return IsAvailableAndSynced() && TakesPart(); }
    bool IsAvailableAndSynced() const override { return IsEnabled() && m_liveOps.IsEnabled(m_id) && Now(); }
    bool IsAvailableForLevel(int32_t levelNumber) const override;
    bool ShouldPreventTokenLoss() const override { return HasActiveEvent() && Crowns().levelTokens > 0; }
    std::string CascadeEventId() const override { return HasActiveEvent() ? *Crowns().activeEventId : ""; }
    Board::CascadeEventFinalizedLevelProgressData FinalizedLevelProgress() const override { return m_lastLevel; }
    // In seconds, to the end; to the next event if all stages are done.
    float EventTimeLeft() const override;

    // ---- Levels
    void OnLevelEnter() override;
    void OnLevelStarted() override;
    void OnLevelExit() override { BlockIfTimeIsUp(); }
    void OnLevelCompleted(bool noRestarts) override;
    void OnEventTokenEarned(bool noRestarts) override;
    void OnLevelRestarted() override;

    // ---- The bar
    // How it stands, with the stages that it still has to show as they fill.
    CascadeEventsBarPayload PrepareAndReturnCurrentBarPayload() const;
    // The same for a bar that shows them now.
    CascadeEventsBarPayload PrepareAndReturnRewardsBarPayload() const;
    // Gives the prize of the first full stage that has not been paid. It flies to its counter.
    void ClaimNextStageRewardAndSave();
    // All was seen. What has not been paid by then is paid here.
    void FinalizeRewardsCycleAndSave();

private:
    enum class Arrives : uint8_t { AtOnce, Flying };

    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const override;
    bool MayBegin(Occasion occasion) const override;
    bool IsOwed() const override { return m_isLevelInProgress || !Crowns().stagesData.empty(); }
    void Begin(const Period& period) override;
    void End() override { Crowns().activeEventId = ""; }
    void OnHome() override;

    Saves::CascadeEventsProgressData& Crowns() const { return Data<Saves::CascadeEventsData>().progressData; }
    // Only while there is an event.
    const Saves::CascadeEventDomainSaveData& Rules() const { return *Crowns().domainSaveData; }
    bool IsEveryStageFull() const { return Crowns().currentStageIndex >= std::ssize(Rules().stages); }
    bool TakesCrowns() const { return HasActiveEvent() && !Crowns().isCompleted; }
    int32_t MinLevel() const;
    // Who plays on after the end gets no more crowns; those of the level that is played still count.
    void BlockIfTimeIsUp();

    // False if no full stage waits for its prize.
    bool PayNextStage(Arrives arrives);
    // Pays all that waits, and closes an event whose last stage is full.
    void Settle();
    void TellFilled(const std::vector<StageFill>& filled, int32_t crowns) const;
    void TellCollected(bool noRestarts) const;
    Services::Windows::CascadeEventRewardData ShowReward(size_t stage) const;
    Services::Windows::CascadeBarStageData ShowStage(size_t stage, int32_t from, int32_t to) const;

    std::vector<CascadeEventDomainData> m_events;
    bool m_isLevelInProgress = false;  // played, or left in the middle
    Board::CascadeEventFinalizedLevelProgressData m_lastLevel;
};

}
