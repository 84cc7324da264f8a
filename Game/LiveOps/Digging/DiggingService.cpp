#include "Game/LiveOps/Digging/DiggingService.h"
#include "Engine/Records/StoredTime.h"

#include "Game/LiveOps/Digging/DiggingAnalytics.h"
#include "Game/Services/Inventory/InventoryService.h"
#include "Game/Services/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Texts/IgnoringCase.h"

namespace Game::LiveOps::Digging {

using namespace std::chrono;
using Services::Inventory::InventoryService;
using Services::Inventory::InventoryElements::DiggingToken;

DiggingService::DiggingService(Engine::Container& services)
    : WeeklyEvent(services, Services::LiveOps::FeatureIds::Digging, "[digging]",
                  Configuration::FeatureFlags::FeatureFlagDigging) {}

// ---- When it runs

// The save keeps whole hours, and the times by a clock that is ahead by these.
EventRun DiggingService::Run() const {
    const auto toUtc = [&](Engine::LocalTime time) { return UtcTime(time.time_since_epoch()) - hours(Event().utcDelta); };
    return {{toUtc(Event().StartDate()), toUtc(Event().EndDate()), static_cast<double>(Event().utcDelta)},
            Event().isStarted};
}

std::optional<Period> DiggingService::FindPeriod(UtcTime now, double utcOffsetHours) const {
    if (Config().schedule.empty()) return std::nullopt;
    const auto& schedule = Config().schedule[0];
    const auto period = GetWeeklyPeriod(schedule.start, schedule.durationSeconds, now, utcOffsetHours);
    if (!period || !Services::Texts::EqualIgnoringCase(schedule.type, "biweekly")) return period;
    // Every other week, counted from the first Monday of the year 1.
    const auto days = floor<std::chrono::days>(period->LocalStart().time_since_epoch() + Engine::YearOneTo1970).count();
    return days / 7 % 2 == 0 ? period : period->Later(weeks(1));
}

bool DiggingService::MayBegin(Occasion) const { return LevelNumber() > Config().minLevel; }

void DiggingService::Begin(const Period& period) {
    const auto* offer = Config().PrimaryOffer();
    const hours ahead(static_cast<int32_t>(period.utcOffsetHours));
    auto& event = Event();
    event.isStarted = true;
    event.isFinished = event.isCompleted = false;
    event.utcDelta = static_cast<int32_t>(ahead.count());
    event.SetStartDate(Engine::LocalTime((period.start + ahead).time_since_epoch()));
    event.SetEndDate(Engine::LocalTime((period.end + ahead).time_since_epoch()));
    event.tokens = 0;
    event.currentStage = 1;
    event.currentStageState.reset();
    event.frozenConfig = {.tokenAmountTutorial = Config().diggingTokenAmountTutorial,
                          .tokenAmountStart = Config().diggingTokenAmountStart,
                          .tokenAmountWin = Config().diggingTokenAmountWin,
                          .tokenOfferAmount = offer ? offer->PrimaryAmount() : 0,
                          .offerId = offer ? std::optional(offer->id) : std::nullopt};
    ++event.eventLaunchCount;
    const bool knowsIt = Data<Saves::DiggingTutorialData>().isTutorialShown;
    AddTokens(knowsIt ? event.frozenConfig->tokenAmountStart : event.frozenConfig->tokenAmountTutorial, "main", "", "");
}

void DiggingService::End() {
    auto& event = Event();
    event.frozenConfig.reset();
    event.isStarted = false;
    event.isFinished = true;
    event.tokens = 0;
    event.currentStage = 1;
}

Task<> DiggingService::RunMainMenuFlow() { co_return; }

// ---- Spades

void DiggingService::AddTokens(int32_t amount, const std::string& placement, const std::string& contentId,
                               const std::string& tokenSource) {
    if (amount < 1 || !Event().isStarted) return;
    Get<InventoryService>()
        .Add(DiggingToken, amount)
        .TrackEvent({.source = "digging", .placement = placement, .contentId = contentId});
    if (tokenSource.empty()) return;
    Get<DiggingAnalytics>().SendTokenCollected({.liveOpsId = RunId("digging"), .stageNum = Event().currentStage},
                                               tokenSource);
}

bool DiggingService::TrySpendTokens(int32_t amount, const std::string& placement, const std::string& reason) {
    if (amount < 1) return true;
    const auto spent = Get<InventoryService>().TrySpend(DiggingToken, amount);
    spent.TrackEvent({.source = "digging", .placement = placement, .reason = reason});
    if (spent) Get<DiggingAnalytics>().SendTokenSpent({.liveOpsId = RunId("digging"), .stageNum = Event().currentStage});
    return spent.success;
}

void DiggingService::Collect() {
    using namespace Services::RewardsBuffer;
    if (!IsRunning() || IsCompleted()) return;
    Get<RewardsBufferService>().Add(RewardType::DiggingTokens, Event().frozenConfig->tokenAmountWin, RewardOrigin::Events);
}

}
