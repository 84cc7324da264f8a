#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"

namespace Game::LiveOps::LavaQuest {

class ILavaQuestAnalyticsState {
public:
    virtual ~ILavaQuestAnalyticsState() = default;
    virtual bool IsEventStarted() const = 0;
    virtual bool IsOnCooldown() const = 0;
    virtual std::string CurrentCalendarRunId() const = 0;
    virtual int32_t Stage() const = 0;  // counted from 0
    virtual int32_t PassedSteps() const = 0;
    virtual int32_t TimeLeftSeconds() const = 0;
    virtual int32_t Seed() const = 0;
    virtual int32_t PhaseGameTimeSeconds() const = 0;
    virtual bool IsWaitingJoin() const = 0;
};

class LavaQuestAnalytics : Services::Analytics::AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;

    void SendStartPopupShowEvent(const std::string& placement);
    void SendLavaQuestWindowShowEvent(const std::string& placement, int32_t competitorsCount);
    void SendStartButtonClickEvent(const std::string& placement) { SendPopupClickEvent(placement, "start"); }
    void SendCloseButtonClickEvent(const std::string& placement) { SendPopupClickEvent(placement, "close"); }
    void SendPopupClickEvent(const std::string& placement, const std::string& action);
    void SendTutorialStepEvent(int32_t step, int32_t seconds);

    // A phase is one step of the quest.
    void SendPhaseStartEvent();
    void SendPhaseWinEvent() { SendPhaseFinishEvent("win"); }
    void SendPhaseLoseEvent() { SendPhaseFinishEvent("lose"); }
    void SendPhaseFinishEvent(const std::string& reason);

private:
    const ILavaQuestAnalyticsState& m_state = Get();
    Services::Analytics::GameplayScreenAnalytics& m_screens = Get();
};

class LavaQuestAnalyticsContributor : public Services::Analytics::IScreenAnalyticsContributor,
                                      public Services::Analytics::ILevelAnalyticsContributor,
                                      Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Contribute(Services::Analytics::EventParams& event,
                    const Services::Analytics::GameplayScreenAnalyticsEventContext& context) override;
    void Contribute(Services::Analytics::EventParams& event,
                    const Services::Analytics::LevelAnalyticsEventContext& context) override;
};

}
