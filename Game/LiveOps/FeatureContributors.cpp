#include "Game/LiveOps/FeatureContributors.h"

#include <algorithm>

#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Services/Connections/Analytics/ContextJson.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/Offers/IDecoyOfferService.h"
#include "Game/Services/Interface/Offers/IEndlessTreasureService.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Game/Services/Interface/Offers/IStarterOfferService.h"

namespace Game::LiveOps {

using namespace Services::Analytics;
using namespace Services::Offers;

static bool IsOnScreen(const EventParams& event, std::initializer_list<const char*> screens) {
    return std::ranges::any_of(screens, [&](const char* screen) { return event.Has(AnalyticsParams::ScreenName, screen); });
}

// ---- Offers

void StarterOfferAnalytics::Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext&) {
    const auto* offer = Services().Try<IStarterOfferService>();
    if (!offer || !IsOnScreen(event, {ScreenAnalyticsKeys::StarterOffer})) return;
    const auto context = offer->GetAnalyticsContext();
    event
        .Add(AnalyticsParams::Context, WriteContext({{"offer_type", context.type},
                                                     {"offer_iteration", context.iteration},
                                                     {"timer_left_sec", context.timerLeftSeconds},
                                                     {"not_paid_only", context.notPaidOnly}}))
        .AddIfKnown(AnalyticsParams::ContentId, context.contentId)
        .AddIfKnown(AnalyticsParams::OfferIteration, context.offerShowIteration);
}

void PiggyBankAnalytics::Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext&) {
    const auto* bank = Services().Try<IPiggyBankService>();
    if (!bank || !IsOnScreen(event, {ScreenAnalyticsKeys::PiggyBank, ScreenAnalyticsKeys::PiggyBankTutorial})) return;
    const auto context = bank->GetAnalyticsContext();
    event
        .Add(AnalyticsParams::Context, WriteContext({{"piggy_type", context.type},
                                                     {"timer_left_sec", context.timerLeftSeconds},
                                                     {"is_buyable", context.isBuyable},
                                                     {"is_full", context.isFull},
                                                     {"is_royal", context.isRoyal}}))
        .AddIfKnown(AnalyticsParams::ContentId, context.contentId)
        .AddIfKnown(AnalyticsParams::OfferIteration, context.iteration);
}

void DecoyOfferAnalytics::Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext&) {
    const auto* offer = Services().Try<IDecoyOfferService>();
    if (!offer || !IsOnScreen(event, {ScreenAnalyticsKeys::DecoyOffer})) return;
    event.Add("not_paid_only", offer->GetAnalyticsContext().notPaidOnly);
}

void EndlessTreasureAnalytics::Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext&) {
    const auto* treasure = Services().Try<IEndlessTreasureService>();
    if (!treasure || !IsOnScreen(event, {ScreenAnalyticsKeys::EndlessTreasure})) return;
    const auto context = treasure->GetAnalyticsContext();
    event.Add(AnalyticsParams::Context, WriteContext({{"screen_type", context.screenType},
                                                      {"timer_left_sec", context.timerLeftSeconds},
                                                      {"current_step_index", context.currentStepIndex},
                                                      {"steps_total", context.stepsTotal},
                                                      {"current_step_type", context.currentStepType},
                                                      {"resource_enabled", context.resourceEnabled},
                                                      {"resource_progress", context.resourceProgress},
                                                      {"current_resource_target", context.currentResourceTarget},
                                                      {"milestone_available", context.milestoneAvailable},
                                                      {"is_completed", context.isCompleted}}));
}

// ---- Events

void WinStreakAnalytics::Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext&) {
    const auto* streak = Services().Try<Services::LiveOps::IWinStreakService>();
    if (!streak || !streak->IsPlayerInWinStreakEvent()) return;
    if (IsOnScreen(event, {ScreenAnalyticsKeys::WinStreakAward, ScreenAnalyticsKeys::WinStreakTutor,
                           ScreenAnalyticsKeys::WinStreakAreYouSure})) {
        event.Add(AnalyticsParams::LiveOpsIDParameterName, streak->CurrentCalendarRunId());
    }
    event.Add("winstreak_status", streak->FirstUnclaimedStageProgressInfo().IsCompleted() ? "award" : "progress");
}

void WinStreakAnalytics::Contribute(EventParams& event, const LevelAnalyticsEventContext& level) {
    const auto* streak = Services().Try<Services::LiveOps::IWinStreakService>();
    if (!streak || !streak->IsPlayerInWinStreakEvent()) return;
    const auto stage = streak->CurrentStageProgressInfo();
    const int32_t size = stage.resourceInfo.maxProgress;
    int32_t progress = stage.resourceInfo.currentProgress;
    if (level.isLevelWon) progress = std::clamp(progress + streak->GetResourceRewardAmountForWin(), 0, std::max(size, 0));
    event.Add("winstreak_order", stage.stageIndex + 1).Add("winstreak_size", size).Add("winstreak_progress", progress);
}

void CascadeEventContributorAnalytics::Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext& screen) {
    const auto* events = Services().Try<Board::ICascadeEventStatus>();
    if (!events || event.eventName != AnalyticsEvents::PopupClick || !IsOnScreen(event, {ScreenAnalyticsKeys::AreYouSure})) {
        return;
    }
    const int32_t lost = events->GetActiveEventContext().activeLevelProgress;
    if (lost <= 0) return;
    const std::string own = WriteContext({{AnalyticsParams::LiveOpsIDParameterName, events->CascadeEventId()},
                                          {AnalyticsParams::TokenLostParameterName, lost}});
    event.Add(AnalyticsParams::Context, screen.contextOverrideJson.value_or(own));
}

void CascadeEventContributorAnalytics::Contribute(EventParams& event, const LevelAnalyticsEventContext& level) {
    const auto* events = Services().Try<Board::ICascadeEventStatus>();
    if (!events || event.eventName != AnalyticsEvents::FinishLevel || !events->HasActiveEvent()) return;
    event.Add("crowns", level.isLevelWon ? events->GetActiveEventContext().potentialWinTokensForLevelWin : 0);
}

}
