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

// An event in which the player crosses a lake of lava with many rivals (bots). Each level that is won is a step to the
// next rock. An attempt to cross is called a run. (In WeeklyEvent, a run is the whole event.) A lost level ends the
// run, and the player must wait before the next one. The players who reach the end share a prize. The event begins and
// ends at the same UTC time for all players.
class LavaQuestService : public WeeklyEvent,
                         public Services::LiveOps::ILavaQuestFacade,
                         public ILavaQuestAnalyticsState,
                         public Session::IRewardsCollectHandler,
                         public Velmora::Lifecycle::IApplicationEventsListener {
public:
    explicit LavaQuestService(Engine::Container& services);

    // Fired every second after the feature has been enabled.
    Engine::Signal<> Ticked;
    Engine::Signal<> CooldownEnded;

    // Never TimeExpired while the server's time is unknown.
    LavaQuestEventState EventState() const override;
    int32_t PassedSteps() const override { return Event() ? Quest().passedSteps : 0; }
    int32_t CurrentEventMaxSteps() const override { return Event() ? Event()->maxSteps : 0; }
    int32_t Stage() const override { return Quest().stage; }
    // Zero if there is no need to wait, or if the server's time is unknown.
    Ticks CooldownLeft() const;

    int32_t TotalBotsCount() const { return CountBots(Quest().botsDataAtStep, 0); }
    int32_t ActiveBotsCount() const { return CountBots(Quest().botsDataAtStep, Quest().passedSteps); }
    int32_t GetAnimationSeedAtStep(int32_t step) const { return AnimationSeed(Quest().botsDataAtStep, step); }
    std::vector<std::string> GetCurrentBotIcons() const;
    const std::string& GetPlayerIcon() const { return m_visuals.GetPlayerIcon(); }

    void JoinRun();
    // Called for a won level, which is one step. The step is saved together with the win.
    void Collect() override;

    // The prize of the run, and the player's share of it, rounded down.
    std::vector<GameRewardEntry> GetRewards() const;
    std::vector<GameRewardEntry> GetRewardsForOneParticipant() const;
    // Gives the player's share of the prize and prepares the next run. Both are saved together. Does nothing if there
    // is no prize to claim. With Coins::WhenLanded, the coin counter is updated later, when the coins have flown to it.
    enum class Coins : uint8_t { AtOnce, WhenLanded };
    std::vector<GameRewardEntry> CollectReward(const std::string& placement, Coins coins);

    // The animation that the board has yet to play.
    Engine::Signal<> PendingAnimationDataChanged;
    bool HasPendingAnimationData() const { return m_pending.has_value(); }
    std::optional<LavaQuestAnimationData> TakeAnimationData() { return std::exchange(m_pending, std::nullopt); }
    LavaQuestAnimationData DescribeBoard() const;
    void GenerateWinAnimationData();
    void GenerateFailAnimationData();
    void GenerateTimeExpiredAnimationData();

    bool IsTutorialPassed() const { return Data<Saves::LavaQuestsProfile>().isTutorialPassed; }
    void MarkTutorialPassed();
    bool WasAnnouncementShownToday() const;
    void MarkAnnouncementPopupShown();

    bool IsEventStarted() const override;
    bool IsOnCooldown() const override { return EventState() == LavaQuestEventState::CooldownBetweenAttempts; }
    bool IsWaitingJoin() const override { return EventState() == LavaQuestEventState::WaitingForRunJoin; }
    std::string CurrentCalendarRunId() const override { return Event() ? RunId(Quest().currentEventId) : ""; }
    int32_t TimeLeftSeconds() const override { return static_cast<int32_t>(TimeLeft() / std::chrono::seconds(1)); }
    int32_t Seed() const override { return Quest().seed; }
    int32_t PhaseGameTimeSeconds() const override;

    // Saves the quest and notifies the listeners.
    void Refresh();
    // Creates the bots of the next run. Without a seed, they are random.
    void PrepareRun(std::optional<int32_t> seed = {});
    // Restarts the event from its first run. Settings::Frozen keeps the settings from the beginning of the event,
    // Settings::New takes the current configuration. Returns false if the event no longer exists.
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
    // The current event or the next one.
    Occurrence FindOccurrence(UtcTime now) const;

    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double) const override { return FindOccurrence(now).period; }
    bool MayBegin(Occasion) const override { return IsForPlayer(); }
    bool ContinuesAfterTimeUp() const override;
    void Begin(const Period& period) override;
    void End() override { Quest() = {}; }

    enum class FailAnimation : uint8_t { Shown, Skipped };
    void FailRun(FailAnimation animation);
    LavaQuestAnimationData DescribeNextStep() const;
    void Store(LavaQuestAnimationData data);
    // Notifies the listeners if the state has changed since the last call, for example because the time is up.
    void UpdateState();
    void SaveStepTime();

    bool IsForPlayer() const { return LevelNumber() > Get<Configuration::LavaQuestSystemConfig>().minLevel; }
    int64_t NowSeconds() const { return Now() ? Services::Time::ToUnixSeconds(*Now()) : 0; }
    Saves::LavaQuestProfile& Quest() const { return Data<Saves::LavaQuestsProfile>().profile; }
    // The current event, with the settings from its beginning. Null if there is none, or if the event is disabled.
    const LavaQuestEventDomainSaveData* Event() const;

    const LavaQuestEventVisualDataProvider& m_visuals = Get();
    Services::Time::SimpleStopWatch m_stepTime{Get<Engine::Frame>()};
    std::optional<LavaQuestAnimationData> m_pending;
    LavaQuestEventState m_lastState = LavaQuestEventState::NotStarted;
    bool m_hasWon = false;  // the run was won in this session, and the player will see the prize
    Services::Time::Timer m_timer;
    std::vector<Engine::Subscription> m_subscriptions;
};

}
