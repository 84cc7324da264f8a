#pragma once

#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/LiveOps/LavaQuest/LavaQuestAnalytics.h"
#include "Game/LiveOps/LavaQuest/LavaQuestAnimationData.h"
#include "Game/LiveOps/LavaQuest/LavaQuestBots.h"
#include "Game/LiveOps/LavaQuest/LavaQuestVisualData.h"
#include "Game/Services/Foundation/Configuration/Sections/Events.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Foundation/Time/Calendar.h"
#include "Game/Services/Foundation/Time/SimpleStopWatch.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"
#include "Game/Services/Interface/LiveOps/ILavaQuestFacade.h"
#include "Game/Session/LevelLifecycleService.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::LiveOps::LavaQuest {

using Services::LiveOps::LavaQuestEventState;
using Services::Rewards::GameRewardEntry;

// From rock to rock over the lava, with a hundred others: who wins so many levels in a row gets across and shares a prize with
// those who are left. A lost level is a fall, and the next run waits for a while. The clocks of all players show UTC for it.
//
// Where the player is in it follows from the save at any time. What happened is shown later, when they see the board again.
class LavaQuestService : public WeeklyEvent,
                         public Services::LiveOps::ILavaQuestFacade,
                         public ILavaQuestAnalyticsState,
                         public Session::IRewardsCollectHandler,
                         public Velmora::Lifecycle::IApplicationEventsListener {
public:
    explicit LavaQuestService(Engine::Container& services);

    // Every second while an event goes on.
    Engine::Signal<> Ticked;
    // The player may try again.
    Engine::Signal<> CooldownEnded;

    // As long as the time is unknown, no time is up.
    LavaQuestEventState EventState() const override;
    int32_t PassedSteps() const override { return Event() ? Quest().passedSteps : 0; }
    int32_t CurrentEventMaxSteps() const override { return Event() ? Event()->maxSteps : 0; }
    int32_t Stage() const override { return Quest().stage; }
    // Until the player may try again. Zero if there is nothing to wait for, or the time is not known.
    Ticks CooldownLeft() const;

    // The crowd.
    int32_t TotalBotsCount() const { return CountBots(Quest().botsDataAtStep, 0); }
    int32_t ActiveBotsCount() const { return CountBots(Quest().botsDataAtStep, Quest().passedSteps); }
    int32_t GetAnimationSeedAtStep(int32_t step) const { return AnimationSeed(Quest().botsDataAtStep, step); }
    std::vector<std::string> GetCurrentBotIcons() const;
    const std::string& GetPlayerIcon() const { return m_faces.GetPlayerIcon(); }

    // The run.
    void JoinRun();
    // A won level is a step, and is saved with it.
    void Collect() override;

    // The prize: all of it, and what the player gets. Remainders are dropped.
    std::vector<GameRewardEntry> GetRewards() const;
    std::vector<GameRewardEntry> GetRewardsForOneParticipant() const;
    // Gives the player's share and goes on to the next run, in one change of the save. Does nothing if no prize waits. Coins may
    // be counted later, when they have flown to their counter. Says what was given.
    enum class Coins : uint8_t { AtOnce, WhenLanded };
    std::vector<GameRewardEntry> CollectReward(const std::string& placement, Coins coins);

    // What is to be shown. The newest counts, and who takes it shows it.
    Engine::Signal<> PendingAnimationDataChanged;
    bool HasPendingAnimationData() const { return m_pending.has_value(); }
    std::optional<LavaQuestAnimationData> TakeAnimationData() { return std::exchange(m_pending, std::nullopt); }
    // The board as it is, on which nothing happens.
    LavaQuestAnimationData DescribeBoard() const;
    void GenerateWinAnimationData();
    void GenerateFailAnimationData();
    void GenerateTimeExpiredAnimationData();

    bool IsTutorialPassed() const { return Data<Saves::LavaQuestsProfile>().isTutorialPassed; }
    void MarkTutorialPassed();
    bool WasAnnouncementShownToday() const;
    void MarkAnnouncementPopupShown();

    // For analytics.
    bool IsEventStarted() const override;
    bool IsOnCooldown() const override { return EventState() == LavaQuestEventState::CooldownBetweenAttempts; }
    bool IsWaitingJoin() const override { return EventState() == LavaQuestEventState::WaitingForRunJoin; }
    std::string CurrentCalendarRunId() const override { return Event() ? RunId(Quest().currentEventId) : ""; }
    int32_t TimeLeftSeconds() const override { return static_cast<int32_t>(TimeLeft() / std::chrono::seconds(1)); }
    int32_t Seed() const override { return Quest().seed; }
    int32_t PhaseGameTimeSeconds() const override;

    // For testers, who change the save by hand: the others hear of it.
    void Refresh();
    // Other rivals, as always before a run.
    void PrepareRun(std::optional<int32_t> seed = {});
    // The event from its first run on, as it was configured when it began or as it is now. False if it is there no more.
    enum class Settings : uint8_t { Frozen, New };
    bool Restart(Settings settings);
    void AddCooldown(int64_t seconds);

    bool IsAvailable() const override { return EventState() != LavaQuestEventState::NotStarted; }
    Task<> InitializeAsync() override;
    Task<> EnableAsync() override;
    Task<> OnFocus(bool hasFocus) override;

private:
    struct Occurrence {
        const Configuration::LavaQuestEventConfig* event = nullptr;
        std::optional<Period> period;
    };
    // What runs now, or what comes next.
    Occurrence FindOccurrence(UtcTime now) const;

    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double) const override { return FindOccurrence(now).period; }
    bool MayBegin(Occasion) const override { return IsForPlayer(); }
    bool IsOwed() const override;
    void Begin(const Period& period) override;
    void End() override { Quest() = {}; }

    enum class Story : uint8_t { Shown, Dropped };
    void FailRun(Story story);
    // Some leave the rock on which the player stands.
    LavaQuestAnimationData DescribeNextStep() const;
    void Store(LavaQuestAnimationData data);
    // Looks whether time has changed anything.
    void Look();
    void KeepStepTime();

    bool IsForPlayer() const { return LevelNumber() > Get<Configuration::LavaQuestSystemConfig>().minLevel; }
    int64_t NowSeconds() const { return Now() ? Services::Time::ToUnixSeconds(*Now()) : 0; }
    Saves::LavaQuestProfile& Quest() const { return Data<Saves::LavaQuestsProfile>().profile; }
    // As it was when it began. Null if there is none.
    const LavaQuestEventDomainSaveData* Event() const;

    const LavaQuestEventVisualDataProvider& m_faces = Get();
    Services::Time::SimpleStopWatch m_stepTime{Get<Engine::Frame>()};
    std::optional<LavaQuestAnimationData> m_pending;
    // As it was a moment ago.
    LavaQuestEventState m_seen = LavaQuestEventState::NotStarted;
    bool m_hasWon = false;  // since the game was started: the player will see the prize
    Services::Time::Timer m_timer;
    std::vector<Engine::Subscription> m_heard;
};

}
