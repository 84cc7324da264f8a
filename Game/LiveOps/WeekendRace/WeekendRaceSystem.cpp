#include "Game/LiveOps/WeekendRace/WeekendRaceSystem.h"

#include <algorithm>

#include "Engine/Events/DisposableAction.h"
#include "Game/Core/Levels/RandomSource.h"
#include "Game/LiveOps/WeekendRace/NicknamesStorage.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceAnalytics.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Time/Calendar.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Utils/TimeText.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::LiveOps::WeekendRace {

using namespace Services::Windows;
using Engine::TaskSource;

WeekendRaceSystem::WeekendRaceSystem(Engine::Container& services)
    : WeeklyEvent(services, Services::LiveOps::FeatureIds::WeekendRace, "[weekend_race]") {}

// ---- Schedule

EventRun WeekendRaceSystem::Run() const {
    const auto& event = Event();
    const auto toUtc = [&](StoredTime time) { return Services::Time::ToUtcInstant(time, event.utcDelta); };
    return {{toUtc(event.startDateTicks), toUtc(event.endDateTicks), static_cast<double>(event.utcDelta)}, event.isStarted};
}

std::optional<Period> WeekendRaceSystem::FindPeriod(UtcTime now, double utcOffsetHours) const {
    if (Event().isForced) {
        const UtcTime start = Run().period.start;
        return Period{start, start + DebugRaceDuration, utcOffsetHours};
    }
    return Config().ToSchedule().FindPeriod(now, utcOffsetHours);
}

bool WeekendRaceSystem::MayBegin(Occasion) const { return !Config().stages.empty() && CurrentLevel() >= Config().minLevel; }

bool WeekendRaceSystem::IsInteractionAvailable() const { return TakesPart() && !Config().stages.empty(); }

void WeekendRaceSystem::Begin(const Period& period) {
    auto& event = Event();
    event.isStarted = true;
    event.isFinished = event.isWelcomePopupShown = false;
    event.startDateTicks = period.start;
    event.endDateTicks = period.end;
    event.utcDelta = static_cast<int32_t>(period.utcOffsetHours);
    event.raceNumber = event.currentStage = 1;
}

void WeekendRaceSystem::End() {
    auto& event = Event();
    event.isStarted = event.isWelcomePopupShown = false;
    event.isFinished = true;
    event.raceNumber = event.currentStage = 1;
}

Task<> WeekendRaceSystem::InitializeAsync() {
    // Must exist before the first update, because a race may have ended while the game was closed.
    Get<WeekendRaceAnalytics>();
    m_lastPlayerLevel = CurrentLevel();
    return WeeklyEvent::InitializeAsync();
}

void WeekendRaceSystem::OnLevelWon() {
    m_isWin = true;
    UpdateData();
    if (!IsJoined() || IsRaceFinished() || !Now()) return;
    Event().activeRaceData->progressSetDate = *Now();
    Save();
}

void WeekendRaceSystem::OnHome() {
    // Older versions of the game could save a race without rivals. The player would win it at once, so it is removed.
    if (IsJoined() && !IsRaceFinished() && Participants().size() == 1) Event().activeRaceData.reset();
    UpdateData();
}

// ---- A race

int32_t WeekendRaceSystem::Stage() const {
    return std::clamp(Event().currentStage, 1, std::max(1, static_cast<int32_t>(Config().stages.size())));
}

int32_t WeekendRaceSystem::LevelsGoal() const {
    if (IsJoined()) return Event().activeRaceData->targetLevelsCount;
    return Config().stages.empty() ? 0 : CurrentStage().levelsGoal;
}

std::optional<Ticks> WeekendRaceSystem::TimeToNextRace() const {
    if (!HasLevelsToWin()) return std::nullopt;
    if (IsRunning()) return Ticks();
    const auto next = ComingPeriod();
    return next ? std::optional(std::max(next->start - *Now(), Ticks())) : std::nullopt;
}

std::vector<WeekendRaceParticipant> WeekendRaceSystem::Participants() const {
    if (!IsJoined()) return {};
    return GetParticipants(*Event().activeRaceData, CurrentLevel());
}

void WeekendRaceSystem::MarkParticipantsSeen() {
    if (!IsJoined()) return;
    MarkSeen(*Event().activeRaceData, CurrentLevel());
    Save();
}

std::optional<Services::LiveOps::WeekendRaceInfo> WeekendRaceSystem::WeekendRaceInfo() const {
    Services::LiveOps::WeekendRaceInfo info{
        .raceId = Velmora::Utils::WriteTime(Run().period.LocalStart(), "%Y.%m.%d_") + std::to_string(RaceNumber()),
        .calendarRunId = RunId(Id()),
        .levelsGoal = LevelsGoal()};
    if (IsJoined()) {
        const auto player = Participants()[0];
        info.playerProgress = player.levelsProgress;
        info.playerPlace = player.position;
    }
    return info;
}

static Task<std::vector<std::string>> LoadNicknames(Engine::Container& services) {
    const auto memory = services.Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    const auto loaded = co_await services.Get<Velmora::Assets::AssetsLoaderService>().LoadAssetAsync<NicknamesStorage>(
        Velmora::Assets::AddressableAssetReference("WeekendRaceNicknamesStorage"), memory);
    if (!loaded.IsSuccess()) throw std::runtime_error("the names of the rivals could not be loaded");
    co_return loaded.asset->nicknames;
}

Task<> WeekendRaceSystem::JoinRace() {
    if (!MayJoin()) co_return;
    auto nicknames = co_await LoadNicknames(Services());
    if (!MayJoin()) co_return;

    EmbeddedRandom random(Core::Levels::RandomSource::GetRandomSeed());
    Event().activeRaceData = WeekendActiveRaceData{
        .playerStartLevel = CurrentLevel(),
        .targetLevelsCount = CurrentStage().levelsGoal,
        .participantDatas = GenerateBots(BotsCount, CurrentStage(), std::move(nicknames), *Now(), random)};
    Save();
    RaceStarted.Fire();
    UpdateData();
}

void WeekendRaceSystem::UpdateData() {
    if (!IsInteractionAvailable() || !IsJoined() || IsRaceFinished()) return;
    if (UpdateRace(*Event().activeRaceData, CurrentLevel(), *Now())) Save();
    if (IsRaceFinished()) RaceFinished.Fire();
}

std::vector<Services::Rewards::GameRewardEntry> WeekendRaceSystem::GetRewardForPlace(int32_t place) const {
    std::vector<Services::Rewards::GameRewardEntry> rewards;
    if (Config().stages.empty() || place < 1 || static_cast<size_t>(place) > CurrentStage().raceAwards.size())
        return rewards;
    for (const auto& entry : CurrentStage().raceAwards[static_cast<size_t>(place - 1)].rewards) {
        if (entry.amount == 0) continue;
        const auto same = std::ranges::find(rewards, entry.type, &Services::Rewards::GameRewardEntry::type);
        same == rewards.end() ? rewards.push_back(entry) : void(same->amount += entry.amount);
    }
    return rewards;
}

void WeekendRaceSystem::ClaimResult() {
    if (!IsInteractionAvailable() || !IsRaceFinished()) return;
    auto& event = Event();
    const int32_t place = Participants()[0].position;
    const auto rewards = GetRewardForPlace(place);
    if (!rewards.empty()) {
        Get<Services::Rewards::IRewardService>().Give(
            rewards,
            {.source = "race_award", .placement = "main", .contentId = WeekendRaceInfo()->raceId, .deferCoins = true});
    }
    if (place <= MinWinnerPlace) RaceRewardGranted.Fire();

    event.currentStage = place == 1 ? std::min(Stage() + 1, static_cast<int32_t>(Config().stages.size())) : 1;
    event.lastRacePosition = place;
    ++event.raceNumber;
    event.activeRaceData.reset();
    m_levelsForNextForceJoinPopup = place == 1 ? 0 : 1;
    m_shouldShowForceJoinPopup = true;
    m_lastPlayerLevel = CurrentLevel();
    Save();
    UpdateRun();
    RaceChanged.Fire();
}

// ---- On the main screen

// A player who has won all levels would come last.
bool WeekendRaceSystem::MayJoin() const {
    return IsInteractionAvailable() && IsRunning() && !IsJoined() && HasLevelsToWin();
}

bool WeekendRaceSystem::IsWelcomePopupReady() const { return MayJoin() && !Event().isWelcomePopupShown; }

bool WeekendRaceSystem::IsForceJoinPopupAvailable() const {
    return MayJoin() && m_shouldShowForceJoinPopup && CurrentLevel() - m_lastPlayerLevel >= m_levelsForNextForceJoinPopup;
}

bool WeekendRaceSystem::ShouldExitToMain() const {
    return IsWelcomePopupReady() || (IsInteractionAvailable() && IsRaceFinished()) || IsForceJoinPopupAvailable();
}

std::string WeekendRaceSystem::GetPlacement() const { return m_isWin ? "win" : m_isMainStartPlacement ? "main" : "in_game"; }

Task<> WeekendRaceSystem::RunMainMenuFlow() {
    if (!IsInteractionAvailable()) co_return;
    co_await Get<Engine::Frame>().Next();
    Get<Services::LoadingScreen::LoadingScreenService>().ForceRelease();
    UpdateRun();
    UpdateData();
    const std::string placement = GetPlacement();
    if (IsWelcomePopupReady()) co_await ShowJoinPopup(placement);
    co_await TryShowForceJoinPopup(placement);
    if (IsRaceFinished()) {
        co_await ShowRaceTable(placement);
        co_await TryShowForceJoinPopup(placement);
    }
    RaceChanged.Fire();
    m_isMainStartPlacement = m_isWin = false;
}

Task<> WeekendRaceSystem::TryShowForceJoinPopup(std::string placement) {
    if (IsForceJoinPopupAvailable()) co_await ShowJoinPopup(std::move(placement));
}

static Task<> Open(Engine::Container& services, Velmora::Windows::WindowId window, Velmora::Windows::AnyPayload payload) {
    const auto id = services.Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(window);
    co_await services.Get<Velmora::Windows::StateWindows>().ShowAsync(id, std::move(payload));
}

Task<bool> WeekendRaceSystem::ShowJoinPopup(std::string placement) {
    if (!IsInteractionAvailable() || m_isJoinPopupShowing) co_return false;
    m_isJoinPopupShowing = true;
    bool hasJoined = false;
    {
        const Engine::DisposableAction hidden([this] { m_isJoinPopupShowing = false; });
        TaskSource<bool> joined;
        co_await Open(Services(), GameWindowsNames::WeekendRaceJoinPopup,
                      WeekendRaceJoinPayload{std::move(placement), joined});
        hasJoined = co_await joined.Wait();
    }
    Event().isWelcomePopupShown = true;
    Save();
    m_shouldShowForceJoinPopup = false;
    if (hasJoined) {
        RaceChanged.Fire();
        co_await ShowRaceTable("race_start");
    }
    co_return hasJoined;
}

Task<> WeekendRaceSystem::ShowRaceTable(std::string placement) {
    if (!IsInteractionAvailable()) co_return;
    TaskSource<> closed;
    co_await Open(Services(), GameWindowsNames::WeekendRaceTable, WeekendRaceTablePayload{std::move(placement), closed});
    co_await closed.Wait();
    UpdateData();
    RaceChanged.Fire();
}

Task<> WeekendRaceSystem::ShowTutorialPopup() {
    if (!std::exchange(Event().isTutorialShown, true)) Save();
    TaskSource<> closed;
    co_await Open(Services(), GameWindowsNames::WeekendRaceTutorialPopup, WeekendRaceTutorialPayload{closed});
    co_await closed.Wait();
}

}
