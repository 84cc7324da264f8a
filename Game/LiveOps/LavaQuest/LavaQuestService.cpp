#include "Game/LiveOps/LavaQuest/LavaQuestService.h"

#include <cmath>
#include <random>

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Foundation/Time/Calendar.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::LiveOps::LavaQuest {

using namespace std::chrono;
using enum LavaQuestEventState;
using enum LavaQuestAnimationType;
using Configuration::LavaQuestEventConfig;
using Configuration::LavaQuestSystemConfig;
using Services::Rewards::RewardType;
using Services::Texts::EqualIgnoringCase;

LavaQuestService::LavaQuestService(Engine::Container& services)
    : WeeklyEvent(services, Services::LiveOps::FeatureIds::LavaQuest, "[lava_quest]",
                  Configuration::FeatureFlags::LavaQuest) {}

Task<> LavaQuestService::InitializeAsync() {
    using Services::Levels::GameplayState;
    auto& layers = Get<Velmora::Layers::LayerCommunicatorService>();
    m_subscriptions.push_back(layers.Subscribe<Services::LayerCommunication::LevelFailedPopupOpenedEvent>(
        [this](const auto&) { FailRun(FailAnimation::Shown); }));
    m_subscriptions.push_back(layers.Subscribe<Services::Levels::GameplayUIStateEvent>([this](const auto& event) {
        if (event.state == GameplayState::TryAgain) FailRun(FailAnimation::Skipped);
        if (event.state != GameplayState::Pause) SaveStepTime();
        if (event.state == GameplayState::Home) UpdateState();
    }));
    m_subscriptions.push_back(Get<Velmora::Lifecycle::ApplicationEventsInvoker>().AddListener(
        *this, Velmora::Lifecycle::ListenerPriorityLevel::High));
    return WeeklyEvent::InitializeAsync();
}

Task<> LavaQuestService::EnableAsync() {
    co_await Get<LavaQuestEventVisualDataProvider>().InitializeAsync();
    // Gives a prize that was won in an earlier session and never claimed.
    if (!m_hasWon) CollectReward("main", Coins::AtOnce);
    m_stepTime.SetElapsedTime(Quest().stepGameTimeSeconds);
    m_timer = Get<Services::Time::TimerHandler>().AddTimer({.periodicCallback = [this](double) {
        UpdateState();
        Ticked.Fire();
    }});
    UpdateState();
    co_await WeeklyEvent::EnableAsync();
}

// ---- Schedule

LavaQuestService::Occurrence LavaQuestService::FindOccurrence(UtcTime now) const {
    Occurrence found;
    for (const auto& event : Get<LavaQuestSystemConfig>().events) {
        // An event without steps would be won at once.
        if (event.id.empty() || event.maxSteps < 1) continue;
        const auto period = event.schedule.ToSchedule().FindPeriod(now, 0);
        if (!period) continue;
        const bool runs = period->Contains(now), hasFound = found.period && found.period->Contains(now);
        // Prefers the running event that began last. If none is running, takes the next one.
        const bool isBetter =
            !found.period || (runs && !hasFound) ||
            (runs == hasFound && (runs ? period->start > found.period->start : period->start < found.period->start));
        if (isBetter) found = {&event, period};
    }
    return found;
}

const LavaQuestEventDomainSaveData* LavaQuestService::Event() const {
    const auto& quest = Quest();
    return IsEnabled() && !quest.currentEventId.empty() && quest.cachedEventDomain ? &*quest.cachedEventDomain : nullptr;
}

EventRun LavaQuestService::Run() const {
    const auto& quest = Quest();
    EventRun run{.isActive = !quest.currentEventId.empty()};
    if (const auto& event = quest.cachedEventDomain; event && event->schedule) {
        run.period.start = Services::Time::FromUnixSeconds(event->eventStartTimeUtcSeconds);
        run.period.end = run.period.start + seconds(event->schedule->duration);
    }
    return run;
}

bool LavaQuestService::ContinuesAfterTimeUp() const {
    return EventState() == WaitingForRewardClaim || (m_pending && m_pending->animationType == FailRunTimeExpired);
}

// Copies the configuration, so that later changes only apply to the next event.
static LavaQuestEventDomainSaveData Freeze(const LavaQuestEventConfig& config, int64_t start) {
    LavaQuestEventDomainSaveData event{.id = config.id,
                                       .maxSteps = config.maxSteps,
                                       .delayBetweenLosses = config.delayBetweenLosses,
                                       .eventStartTimeUtcSeconds = start};
    for (const auto& reward : config.rewards)
        event.rewards.push_back({std::string(Engine::NameOf(reward.type)), reward.amount});
    const auto& [type, startConfig, duration] = config.schedule;
    event.schedule = {type, {{startConfig.weekday, startConfig.time}}, duration};
    event.botsSettings = {config.botsSettings.totalBotsAmount, config.botsSettings.botIconsAmount, {}};
    for (const auto& row : config.botsSettings.botsDropVisualMap) {
        event.botsSettings->botsDropVisualMap.push_back({row.minDropsAmount, row.maxDropsAmount, row.iconDropsAmount});
    }
    for (const auto& stage : config.stageSettings) {
        auto& frozen = event.stageSettings.emplace_back();
        if (stage.botsAtFinal) frozen.botsAtFinal = {stage.botsAtFinal->minAmount, stage.botsAtFinal->maxAmount};
        for (const auto& range : stage.botsDrop) frozen.botsDrop.push_back({range.minPercentage, range.maxPercentage});
    }
    return event;
}

void LavaQuestService::Begin(const Period& period) {
    const auto& config = *FindOccurrence(*Now()).event;
    Quest() = {.currentEventId = config.id,
               .cachedEventDomain = Freeze(config, Services::Time::ToUnixSeconds(period.start))};
    PrepareRun();
}

// ---- State of the event

LavaQuestEventState LavaQuestService::EventState() const {
    const auto* event = Event();
    if (!event || !IsForPlayer()) return NotStarted;
    if (Quest().passedSteps >= event->maxSteps) return WaitingForRewardClaim;
    if (IsTimeUp()) return TimeExpired;
    if (Quest().isRunActive) return RunActive;
    // A player who has won all levels could not cross the lava.
    if (!HasLevelsToWin()) return NotStarted;
    return NowSeconds() < Quest().runCooldownFinishTime ? CooldownBetweenAttempts : WaitingForRunJoin;
}

bool LavaQuestService::IsEventStarted() const {
    const auto state = EventState();
    return state != NotStarted && state != TimeExpired;
}

Ticks LavaQuestService::CooldownLeft() const {
    return Now() ? seconds(std::max<int64_t>(Quest().runCooldownFinishTime - NowSeconds(), 0)) : Ticks();
}

void LavaQuestService::UpdateState() {
    const auto before = std::exchange(m_lastState, EventState());
    if (before == m_lastState) return;
    if (before == RunActive && m_lastState == TimeExpired) GenerateTimeExpiredAnimationData();
    if (before == CooldownBetweenAttempts && m_lastState == WaitingForRunJoin) CooldownEnded.Fire();
    UpdateRun();
    m_lastState = EventState();
    Changed.Fire();
}

void LavaQuestService::Refresh() {
    Save();
    UpdateState();
    Changed.Fire();
}

// ---- The run

void LavaQuestService::PrepareRun(std::optional<int32_t> seed) {
    static constexpr int32_t LargestSeed = std::numeric_limits<int32_t>::max() - 1;
    auto& quest = Quest();
    if (!quest.cachedEventDomain) return;
    std::random_device random;
    quest.seed = seed.value_or(std::uniform_int_distribution<int32_t>(1, LargestSeed)(random));
    quest.botsDataAtStep = BuildBotsData(*quest.cachedEventDomain, quest.stage, quest.seed, m_logger);
}

void LavaQuestService::JoinRun() {
    if (!Event() || Quest().isRunActive) return;
    Quest().isRunActive = true;
    Quest().stepGameTimeSeconds = 0;
    m_stepTime.Reset();
    Save();
    UpdateState();
    Get<LavaQuestAnalytics>().SendPhaseStartEvent();
}

void LavaQuestService::Collect() {
    UpdateState();
    if (EventState() != RunActive) return;
    auto& analytics = Get<LavaQuestAnalytics>();
    analytics.SendPhaseWinEvent();
    GenerateWinAnimationData();
    ++Quest().passedSteps;
    Quest().stepGameTimeSeconds = 0;
    m_stepTime.Reset();
    m_hasWon = EventState() == WaitingForRewardClaim;
    if (!m_hasWon) analytics.SendPhaseStartEvent();
    UpdateState();
}

void LavaQuestService::FailRun(FailAnimation animation) {
    UpdateState();
    if (EventState() == RunActive) {
        if (animation == FailAnimation::Shown) GenerateFailAnimationData();
        Get<LavaQuestAnalytics>().SendPhaseLoseEvent();
        auto& quest = Quest();
        quest.isRunActive = false;
        quest.passedSteps = 0;
        quest.stepGameTimeSeconds = 0;
        PrepareRun();
        AddCooldown(quest.cachedEventDomain->delayBetweenLosses);
    }
    // A restart of the level discards the pending animation, except the one for the end of the event.
    if (animation == FailAnimation::Skipped && m_pending && m_pending->animationType != FailRunTimeExpired)
        m_pending.reset();
}

void LavaQuestService::AddCooldown(int64_t duration) {
    int64_t& end = Quest().runCooldownFinishTime;
    end = std::max(end, NowSeconds()) + duration;
    if (end <= NowSeconds()) end = 0;
    Refresh();
}

bool LavaQuestService::Restart(Settings settings) {
    auto event = Quest().cachedEventDomain;
    if (settings == Settings::New) {
        const auto& events = Get<LavaQuestSystemConfig>().events;
        const auto config = std::ranges::find_if(
            events, [&](const auto& candidate) { return EqualIgnoringCase(candidate.id, Quest().currentEventId); });
        if (!event || config == events.end()) return false;
        event = Freeze(*config, event->eventStartTimeUtcSeconds);
    }
    if (!event) return false;
    Quest() = {.currentEventId = event->id, .cachedEventDomain = event};
    PrepareRun();
    Refresh();
    return true;
}

// ---- Duration of a step, for analytics

int32_t LavaQuestService::PhaseGameTimeSeconds() const {
    return Quest().isRunActive ? static_cast<int32_t>(std::nearbyint(m_stepTime.ElapsedTime())) : 0;
}

void LavaQuestService::SaveStepTime() {
    if (!Quest().isRunActive) return;
    Quest().stepGameTimeSeconds = static_cast<float>(m_stepTime.ElapsedTime());
    Save();
}

Task<> LavaQuestService::OnFocus(bool hasFocus) {
    m_stepTime.Pause(!hasFocus);
    SaveStepTime();
    co_return;
}

// ---- The prize

std::vector<GameRewardEntry> LavaQuestService::GetRewards() const {
    std::vector<GameRewardEntry> rewards;
    if (!Event()) return rewards;
    for (const auto& [type, amount] : Event()->rewards) {
        rewards.push_back({Configuration::NamedReward{type, amount}.Type().value_or(RewardType::None), amount});
    }
    return rewards;
}

std::vector<GameRewardEntry> LavaQuestService::GetRewardsForOneParticipant() const {
    auto rewards = GetRewards();
    const int32_t winners = CountBots(Quest().botsDataAtStep, CurrentEventMaxSteps()) + 1;
    for (auto& reward : rewards) {
        const float share = std::floor(static_cast<float>(reward.amount) / static_cast<float>(winners));
        reward.amount = static_cast<int32_t>(share);
    }
    return rewards;
}

std::vector<GameRewardEntry> LavaQuestService::CollectReward(const std::string& placement, Coins coins) {
    if (EventState() != WaitingForRewardClaim) return {};
    auto rewards = GetRewardsForOneParticipant();
    std::erase_if(rewards, [](const auto& reward) { return reward.type == RewardType::None || reward.amount < 1; });
    if (!rewards.empty()) {
        const auto& progress = Data<Saves::UserProgressData>();
        Get<Services::Rewards::IRewardService>().Give(rewards, {.source = "lava_quest_event",
                                                                .placement = placement,
                                                                .contentId = CurrentCalendarRunId(),
                                                                .levelId = std::to_string(progress.lastOpenedLevelId),
                                                                .deferCoins = coins == Coins::WhenLanded});
    }
    m_hasWon = false;
    auto& quest = Quest();
    quest.passedSteps = 0;
    quest.isRunActive = false;
    ++quest.stage;
    PrepareRun();
    Refresh();
    return rewards;
}

// ---- Animations

std::vector<std::string> LavaQuestService::GetCurrentBotIcons() const {
    const auto* event = Event();
    if (!event || !event->botsSettings) return {};
    return m_visuals.GetBotIconsByIndices(
        ChooseIcons(*event->botsSettings, Quest().botsDataAtStep, Quest().passedSteps, m_visuals.AllowedBotIconsCount()));
}

LavaQuestAnimationData LavaQuestService::DescribeBoard() const {
    return {.preAnimationActiveParticipants = TotalBotsCount() + 1,
            .animationSeed = GetAnimationSeedAtStep(PassedSteps()),
            .startIslandIndex = PassedSteps(),
            .crowdSeed = GetAnimationSeedAtStep(PassedSteps()),
            .maxSteps = CurrentEventMaxSteps(),
            .preAnimationBotIcons = GetCurrentBotIcons()};
}

LavaQuestAnimationData LavaQuestService::DescribeNextStep() const {
    auto data = DescribeBoard();
    const auto& bots = Quest().botsDataAtStep;
    const int32_t before = ActiveBotsCount(), after = CountBots(bots, data.startIslandIndex + 1);
    data.preAnimationActiveParticipants = before + 1;
    data.competitorsDelta = std::max(before - after, 0);
    if (Event() && Event()->botsSettings) data.visualDropCount = CountFallingIcons(*Event()->botsSettings, before, after);
    data.animationSeed = GetAnimationSeedAtStep(data.startIslandIndex + 1);
    return data;
}

void LavaQuestService::GenerateWinAnimationData() {
    auto data = DescribeNextStep();
    data.animationType = data.startIslandIndex + 1 < data.maxSteps ? WinStep : WinRun;
    Store(std::move(data));
}

void LavaQuestService::GenerateFailAnimationData() {
    auto data = DescribeNextStep();
    data.animationType = LavaQuestAnimationType::FailRun;
    ++data.competitorsDelta;  // the player drops out, too
    Store(std::move(data));
}

void LavaQuestService::GenerateTimeExpiredAnimationData() {
    constexpr const char* Skipped =
        "[LavaQuestAnimationDataService] Skipped generating LavaQuestFailRunTimeExpiredAnimationData: {0}.";
    if (!Quest().isRunActive) return m_logger.Information(Skipped, "player is not currently in a run");
    // A won run does not fail when the time is up, so its animation stays.
    if (m_pending && m_pending->animationType == WinRun) {
        return m_logger.Information(Skipped,
                                    "a LavaQuestWinRunAnimationData is already pending and takes precedence "
                                    "(player completed the whole run)");
    }
    auto data = DescribeBoard();
    data.animationType = FailRunTimeExpired;
    data.competitorsDelta = data.preAnimationActiveParticipants = ActiveBotsCount() + 1;
    Store(std::move(data));
}

void LavaQuestService::Store(LavaQuestAnimationData data) {
    if (m_pending) {
        m_logger.Warning(
            "[LavaQuestAnimationDataService] Overwriting pending animation data before it was consumed: {0} -> {1}.",
            Engine::NameOf(m_pending->animationType), Engine::NameOf(data.animationType));
    }
    m_pending = std::move(data);
    PendingAnimationDataChanged.Fire();
}

// ---- Tutorial and announcement

void LavaQuestService::MarkTutorialPassed() {
    Data<Saves::LavaQuestsProfile>().isTutorialPassed = true;
    Save();
}

bool LavaQuestService::WasAnnouncementShownToday() const {
    constexpr int64_t Day = 86400;
    const int64_t last = Quest().lastAnnouncementShowTime;
    return last > 0 && NowSeconds() / Day <= last / Day;
}

void LavaQuestService::MarkAnnouncementPopupShown() {
    Quest().lastAnnouncementShowTime = NowSeconds();
    Save();
}

}
