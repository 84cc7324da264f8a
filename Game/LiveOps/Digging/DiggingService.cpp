#include "Game/LiveOps/Digging/DiggingService.h"
#include "Engine/Records/StoredTime.h"

#include "Game/LiveOps/Digging/DiggingAnalytics.h"
#include "Game/LiveOps/Digging/DiggingUiHelper.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageAwardController.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageJsonLoader.h"
#include "Game/RewardFlights/Landing.h"
#include "Game/Services/Content/Catalogues/Products.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Player/Inventory/InventoryService.h"

namespace Game::LiveOps::Digging {

using namespace std::chrono;
using Services::Inventory::InventoryService;
using Services::Inventory::InventoryElements::DiggingToken;

DiggingService::DiggingService(Engine::Container& services)
    : WeeklyEvent(services, Services::LiveOps::FeatureIds::Digging, "[digging]",
                  Configuration::FeatureFlags::FeatureFlagDigging) {}

Task<> DiggingService::EnableAsync() {
    co_await WeeklyEvent::EnableAsync();
    LoadStages();
}

Task<> DiggingService::DisableAsync() {
    co_await WeeklyEvent::DisableAsync();
    m_loading.EndAll();
    Get<DiggingStageJsonLoader>().ReleaseAsset();
}

void DiggingService::LoadStages() {
    if (!m_loading.IsIdle() || Get<DiggingStageJsonLoader>().IsLoaded()) return;
    m_loading.Run([this]() -> Task<> {
        co_await Get<DiggingStageJsonLoader>().EnsureLoadedAsync();
        if (Get<DiggingStageJsonLoader>().IsLoaded()) Changed.Fire();
    });
}

void DiggingService::RetryDownload() {
    if (m_liveOps.IsEnabled(m_id)) LoadStages();
}

bool DiggingService::CanEnter() const { return IsRunning() && Get<DiggingStageJsonLoader>().IsLoaded(); }

Task<> DiggingService::RunMainMenuFlow() {
    if (!IsFirstShowReady()) co_return;
    Event().isFirstShowDone = true;
    Save();
    co_await Get<DiggingUiHelper>().ShowDiggingScreen("main");
}

void DiggingService::MarkTutorialShown() {
    Data<Saves::DiggingTutorialData>().isTutorialShown = true;
    Save();
}

// ---- Schedule

// The save holds local times, and the offset from UTC in whole hours.
EventRun DiggingService::Run() const {
    const auto toUtc = [&](Engine::LocalTime time) { return UtcTime(time.time_since_epoch()) - hours(Event().utcDelta); };
    return {{toUtc(Event().StartDate()), toUtc(Event().EndDate()), static_cast<double>(Event().utcDelta)},
            Event().isStarted};
}

std::optional<Period> DiggingService::FindPeriod(UtcTime now, double utcOffsetHours) const {
    return Config().ToSchedule().FindPeriod(now, utcOffsetHours);
}

bool DiggingService::MayBegin(Occasion) const { return LevelNumber() > Config().minLevel; }

// While the digging screen is open, the event continues, so that players can use up their spades.
bool DiggingService::ContinuesAfterTimeUp() const { return Get<DiggingUiHelper>().IsPopupOpen(); }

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
    AddTokens(IsTutorialShown() ? event.frozenConfig->tokenAmountStart : event.frozenConfig->tokenAmountTutorial, "main", "",
              "");
}

void DiggingService::End() {
    Get<DiggingUiHelper>().TryClosePopupWithCompletion();
    if (Get<DiggingStageAwardController>().GrantStageReward()) RewardFlights::CreditAll(Services());
    auto& event = Event();
    event.frozenConfig.reset();
    event.isStarted = false;
    event.isFinished = true;
    event.tokens = 0;
    event.currentStage = 1;
}

void DiggingService::StartNow() {
    const UtcTime now = Now().value_or(Get<Engine::Frame>().Clock().UtcNow());
    Begin({now, now + days(1), 0});
    Save();
    Changed.Fire();
}

// ---- Spades

void DiggingService::AddTokens(int32_t amount, const std::string& placement, const std::string& contentId,
                               const std::string& tokenSource) {
    if (amount < 1 || !Event().isStarted) return;
    Get<InventoryService>()
        .Add(DiggingToken, amount)
        .TrackEvent({.source = "digging", .placement = placement, .contentId = contentId});
    if (!tokenSource.empty()) {
        Get<DiggingAnalytics>().SendTokenCollected({.liveOpsId = EventId(), .stageNum = Event().currentStage}, tokenSource);
    }
    OnTokensChanged.Fire();
}

void DiggingService::AddTokensNowOrLater(int32_t amount, const std::string& placement, const std::string& contentId,
                                         const std::string& tokenSource) {
    const bool canDig = IsRunning() || (IsTimeUp() && ContinuesAfterTimeUp());
    if (canDig && !IsCompleted()) return AddTokens(amount, placement, contentId, tokenSource);
    if (amount < 1) return;
    Event().owedTokens = Services::RewardsBuffer::AddAmounts(Event().owedTokens, amount);
    Save();
}

void DiggingService::GiveOwedTokens() {
    if (Event().owedTokens < 1 || !IsRunning() || IsCompleted()) return;
    AddTokens(std::exchange(Event().owedTokens, 0), "token_offer",
              Services::Catalogues::IAPProductsConstants::DiggingTokenPackKey, "iap_offer");
}

void DiggingService::Process(const Services::Rewards::GameRewardEntry& reward,
                             const Services::Rewards::RewardContext& context) {
    AddTokensNowOrLater(reward.amount, context.placement, context.contentId, context.source);
}

bool DiggingService::TrySpendTokens(int32_t amount, const std::string& placement, const std::string& reason) {
    if (amount < 1) return true;
    const auto spent = Get<InventoryService>().TrySpend(DiggingToken, amount);
    spent.TrackEvent({.source = "digging", .placement = placement, .reason = reason});
    if (!spent) return false;
    Get<DiggingAnalytics>().SendTokenSpent({.liveOpsId = EventId(), .stageNum = Event().currentStage});
    OnTokensChanged.Fire();
    return true;
}

int32_t DiggingService::TokenAmountWin() const {
    return Event().frozenConfig ? Event().frozenConfig->tokenAmountWin : Config().diggingTokenAmountWin;
}

int32_t DiggingService::TokenAmountTutorial() const {
    return Event().frozenConfig ? Event().frozenConfig->tokenAmountTutorial : Config().diggingTokenAmountTutorial;
}

int32_t DiggingService::TokenOfferAmount() const {
    if (Event().frozenConfig) return Event().frozenConfig->tokenOfferAmount;
    return Config().PrimaryOffer() ? Config().PrimaryOffer()->PrimaryAmount() : 0;
}

bool DiggingService::WinsGiveTokens() const {
    return IsWidgetAvailable() && TokenAmountWin() > 0 &&
           Get<Services::InternetReachability::IInternetReachabilityProvider>().IsReachable();
}

bool DiggingService::IsRewardAvailable() const { return m_hasWinGivenTokens && WinsGiveTokens() && IsTutorialShown(); }

void DiggingService::Collect() {
    using namespace Services::RewardsBuffer;
    m_hasWinGivenTokens = WinsGiveTokens();
    if (!m_hasWinGivenTokens) return;
    Get<RewardsBufferService>().Add(RewardType::DiggingTokens, TokenAmountWin(), RewardOrigin::Events);
}

}
