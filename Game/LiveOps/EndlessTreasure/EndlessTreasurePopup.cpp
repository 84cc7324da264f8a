#include "Game/LiveOps/EndlessTreasure/EndlessTreasurePopup.h"

#include "Engine/Movement/Properties.h"
#include "Game/LiveOps/Events/EventCountdown.h"
#include "Game/LiveOps/Events/FlyRewards.h"
#include "Game/RewardFlights/Landing.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Services/Trade/Purchases/Contents/IRewardsCompleteFlow.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"
#include "Game/Shop/RewardTileView.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::EndlessTreasure {

using Services::Analytics::GameplayScreenAnalytics;
using Velmora::Input::BlockableInput;
using Velmora::Input::VibrationType;

namespace Keys = EndlessTreasureAnalyticsKeys;

static constexpr const char* CompletedText = "PuzzleEvent/Reward/Completed";

// ---- View

void EndlessTreasurePopupView::PreInitialize() {
    m_lockedInfo = &Add<InfoView>(*m_infos, "LiveOps/TextInfo", {{"text", "EndlessTreasure/Locked"}, {"width", "700"}});
    m_giftInfo = &Add<InfoView>(*m_infos, "LiveOps/RewardsInfo");
    On(m_giftPressed, [this] { OnGiftPressed(); });
}

void EndlessTreasurePopupView::Render(const EndlessTreasurePopupState& state, const StepContents& contents) {
    RenderBar(state, contents);
    m_board->Play(state.isCompleted ? "completed" : "running");
    if (state.isCompleted) return SetTime(CompletedText);
    BuildSteps(state);
    const auto steps = state.VisibleSteps();
    for (size_t i = 0; i < m_steps.size(); ++i) {
        m_steps[i]->Owner().SetActive(i < steps.size());
        if (i < steps.size()) m_steps[i]->Setup(steps[i], state.resourceEnabled, contents);
    }
    ShowLinks(static_cast<float>(steps.size()));
}

std::vector<Engine::Area*> EndlessTreasurePopupView::Slots() const {
    std::vector<Engine::Area*> slots;
    for (const auto& slot : Layout().Find("Slots")->Children()) slots.push_back(slot->Get<Engine::Area>());
    return slots;
}

void EndlessTreasurePopupView::BuildSteps(const EndlessTreasurePopupState& state) {
    const bool isExtended = state.screenType == EndlessTreasureScreenType::Extended;
    if (!m_steps.empty() && isExtended == m_isExtended) return;
    for (auto* step : std::exchange(m_steps, {})) step->Owner().Destroy();
    m_isExtended = isExtended;
    m_compact->SetActive(!isExtended);
    m_extended->SetActive(isExtended);
    for (const auto* slot : Slots()) {
        auto& step = Add<EndlessTreasureStepView>(
            *Layout().Find("Steps"), isExtended ? "LiveOps/EndlessTreasure/SmallStep" : "LiveOps/EndlessTreasure/Step");
        step.Owner().Get<Engine::Area>()->offset = slot->offset;
        On(step.ClaimPressed, [this] {
            m_lockedInfo->Hide();
            StepPressed.Fire();
        });
        On(step.LockedPressed, [this, &step] {
            m_giftInfo->Hide();
            step.ShakeLock();
            m_lockedInfo->ShowAt(step.LockPlace());
        });
        m_steps.push_back(&step);
    }
}

// Each link connects two steps. While the chain gets shorter, `steps` is a fraction, and its last link fades.
void EndlessTreasurePopupView::ShowLinks(float steps) {
    const auto links = Layout().Find("Links")->Children();
    for (size_t i = 0; i < links.size(); ++i) {
        links[i]->Get<Engine::CanvasGroup>()->alpha = std::clamp(steps - static_cast<float>(i + 1), 0.0f, 1.0f);
    }
}

void EndlessTreasurePopupView::RenderBar(const EndlessTreasurePopupState& state, const StepContents& contents) {
    m_bar->SetActive(state.resourceEnabled && !state.isCompleted);
    ShowProgress(static_cast<float>(state.resourceProgress), state.currentResourceTarget);
    const auto& rewards = state.currentResourceRewards;
    while (!m_prize->Children().empty()) m_prize->Children().back()->Destroy();
    if (rewards.size() == 1) {
        contents.rewards.Build(rewards, [this]() -> Shop::IShopItemView& {
            return Add<Shop::RewardTileView>(*m_prize, "LiveOps/EndlessTreasure/Prize");
        });
    }
    m_gift->Owner().SetActive(rewards.size() > 1);
    ShowGift(state.hasPendingResourceReward);
    if (rewards.size() > 1 && !m_giftInfo->IsShown()) m_giftInfo->SetRewards(rewards, contents.rewards);
}

void EndlessTreasurePopupView::ShowProgress(float progress, int32_t target) {
    m_fill->anchor.max.x = target < 1 ? 0 : std::clamp(progress / static_cast<float>(target), 0.0f, 1.0f);
    const auto count = static_cast<int32_t>(std::lround(progress));
    m_count->SetText(std::to_string(target < 1 ? count : std::min(count, target)) + " / " + std::to_string(target));
}

void EndlessTreasurePopupView::ShowGift(bool isOpen) {
    if (isOpen != (m_giftLook->Current().name != "closed")) m_giftLook->Play(isOpen ? "open" : "closed");
}

void EndlessTreasurePopupView::OnGiftPressed() {
    m_lockedInfo->Hide();
    if (m_giftInfo->IsShown()) return m_giftInfo->Hide();
    m_giftInfo->ShowAt(m_gift->Owner());
    RewardPreviewed.Fire();
}

void EndlessTreasurePopupView::SetInteractionEnabled(bool isEnabled) {
    m_close->interactable = isEnabled;
    m_touches->interactable = isEnabled;
}

Task<> EndlessTreasurePopupView::FillProgressAsync(int32_t from, int32_t to, int32_t target) {
    constexpr double FlySeconds = 0.6, ProgressFillDuration = 0.6;
    m_flyingGem->SetActive(true);
    const Engine::Vector2 start = m_steps.front()->GemPlace().WorldPosition();
    for (double time = 0; time < FlySeconds; time += World().Frame().Delta()) {
        const auto part = static_cast<float>(time / FlySeconds);
        m_flyingGem->SetWorldPosition(
            Lerp(start, m_gem->Owner().WorldPosition(), Engine::Movement::Evaluate(Engine::Ease::InOutQuad, part)));
        co_await Seconds(0);
    }
    m_flyingGem->SetActive(false);
    m_gem->Play("land");
    for (double time = 0; time < ProgressFillDuration; time += World().Frame().Delta()) {
        const float part =
            Engine::Movement::Evaluate(Engine::Ease::OutCubic, static_cast<float>(time / ProgressFillDuration));
        ShowProgress(std::lerp(static_cast<float>(from), static_cast<float>(to), part), target);
        co_await Seconds(0);
    }
    ShowProgress(static_cast<float>(to), target);
    ShowGift(to >= target);
}

// The claimed step disappears, and its view is reused for the step that grows in the last place. Then all steps move up
// by one place.
Task<> EndlessTreasurePopupView::PlayClaimShiftAsync(const EndlessTreasurePopupState& state, const StepContents& contents) {
    constexpr double ItemMoveDuration = 0.35;
    co_await m_steps.front()->PlayGoneAsync();
    const auto steps = state.VisibleSteps();
    if (steps.empty()) co_return;
    std::ranges::rotate(m_steps, m_steps.begin() + 1);
    const auto slots = Slots();
    auto& last = *m_steps.back();
    last.Owner().SetActive(steps.size() == m_steps.size());
    if (last.Owner().IsActive()) {
        EndlessTreasureStepViewData step = steps.back();
        step.isCurrent = false;
        last.Setup(step, state.resourceEnabled, contents);
    }

    std::vector<Engine::Vector2> from;
    for (const auto* step : m_steps) from.push_back(step->Owner().Get<Engine::Area>()->offset);
    from.back() = slots.back()->offset * 2 - slots[slots.size() - 2]->offset;
    const auto move = [&](float part) {
        for (size_t i = 0; i < m_steps.size(); ++i) {
            m_steps[i]->Owner().Get<Engine::Area>()->offset = Lerp(from[i], slots[i]->offset, part);
        }
        last.Owner().SetScale(std::min(part, 1.0f));
    };
    const auto count = static_cast<float>(steps.size());
    for (double time = 0; time < ItemMoveDuration; time += World().Frame().Delta()) {
        const auto part = static_cast<float>(time / ItemMoveDuration);
        move(Engine::Movement::Evaluate(Engine::Ease::OutBack, part));
        if (!last.Owner().IsActive()) ShowLinks(count + 1 - part);
        co_await Seconds(0);
    }
    move(1);
    ShowLinks(count);
}

Task<> EndlessTreasurePopupView::PlayCompletedTransitionAsync() {
    co_await m_board->PlayToEnd("leave");
    SetTime(CompletedText);
    co_await m_board->PlayToEnd("complete");
}

// ---- Presenter

void EndlessTreasurePopupPresenter::Initialize() {
    KeepUntilGone(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::EndlessTreasurePopup));
    On(View().ClosePressed, [this] {
        TrackScreenAction(Keys::ScreenActionClose);
        if (!Payload().awaiter) Run(CloseAsync());  // without an awaiter, the popup closes itself
        Payload().awaiter.SetValue();
    });
    On(View().StepPressed, [this] { OnStepPressed(); });
    On(View().RewardPreviewed, [this] { TrackClick(Keys::ActionTapRewardPreview); });
    On(m_treasure.Changed, [this] { Follow(); });
    On(Get<Services::Purchases::IIAPPurchasesNotifier>().FiredStoreInitializationComplete, [this](bool) { Follow(); });
    Render();
    RunWhileOpen([this] {
        return CountDownAsync(Services(), m_treasure, "PuzzleEvent/Timer/Finished", [this](const std::string& text) {
            // After the last gift, the view shows another text instead.
            if (!m_treasure.GetPopupState().isCompleted) View().SetTime(text);
        });
    });
    Get<Velmora::Input::IVibrationService>().Play(VibrationType::Success);

    const auto state = m_treasure.GetPopupState();
    m_analytics.SendScreenShow(EndlessTreasureEventAnalytics::BuildEventId(state.eventStartUtc),
                               EndlessTreasureEventAnalytics::ScreenTypeOf(state.screenType), state.resourceModeEnabled);
    TrackNextStage(state);
}

// Shows the current state and prices. A purchase can complete after ClaimAsync has ended, for example in the web shop.
// If the bought gems fill the bar, also shows the gift for the full bar.
void EndlessTreasurePopupPresenter::Follow() {
    if (m_isClaiming || m_isWaitingForVideo) return;
    Render();
    if (m_treasure.HasPendingMilestoneReward()) RunWhileOpen([this] { return ShowLateMilestoneAsync(); });
}

void EndlessTreasurePopupPresenter::Render() { View().Render(m_treasure.GetPopupState(), Contents()); }

StepContents EndlessTreasurePopupPresenter::Contents() {
    return {m_rewards, [this](const std::string& productId) -> Shop::PackPrice {
                const auto& store = Get<Services::Purchases::IAPPurchaseService>();
                if (!store.IsInitialized()) return {};
                return {store.GetProductPrice(productId), store.GetProductPriceWithISO(productId)};
            }};
}

void EndlessTreasurePopupPresenter::OnStepPressed() {
    const auto state = m_treasure.GetPopupState();
    if (m_isClaiming || m_isWaitingForVideo || state.VisibleSteps().empty()) return;
    const EndlessTreasureStepViewData step = state.VisibleSteps().front();
    using enum EndlessTreasureStepKind;
    TrackClick("claim", step.kind == Paid ? "paid" : step.kind == Rewarded ? "rewarded" : "free");
    if (step.kind == Rewarded) {
        RunWhileOpen([this, step] { return WaitForVideoAsync(step); });
    } else {
        RunWhileOpen([this, step] { return ClaimAsync(step); });
    }
}

// Waits a moment for a video to load, and then claims the step.
Task<> EndlessTreasurePopupPresenter::WaitForVideoAsync(EndlessTreasureStepViewData step) {
    using Services::InternetReachability::OnlineActionHandler;
    const auto& ads = Get<Services::Ads::IAdsServiceProvider>();
    if (ads.RewardedReady()) co_return co_await ClaimAsync(step);
    m_isWaitingForVideo = true;
    View().SetInteractionEnabled(false);
    View().SetStepLoading(true);
    const auto end = [this] {
        if (!std::exchange(m_isWaitingForVideo, false)) return;
        View().SetStepLoading(false);
        View().SetInteractionEnabled(true);
    };
    const Engine::DisposableAction ended(end);
    co_await Get<OnlineActionHandler>().TryRunOnlineActionWithRetryAsync(
        // Also called when the player taps "Retry" in the window that opens if no video is available.
        Safe([this, end, step] {
            end();
            RunWhileOpen([this, step] { return ClaimAsync(step); });
        }),
        [&ads] { return ads.RewardedReady(); }, "endless_treasure_stage", {}, OnlineActionHandler::DelayBeforeNoInternet,
        OnlineActionHandler::PollingInterval);
}

// The rewards of a step are given before their animation, so the window may close at any moment.
Task<> EndlessTreasurePopupPresenter::ClaimAsync(EndlessTreasureStepViewData step) {
    if (m_isClaiming || m_treasure.GetPopupState().currentStepIndex != step.index) co_return;
    Engine::DisposableAction claim = BeginClaim();
    const int32_t progressBefore = m_treasure.GetPopupState().resourceProgress;
    const auto retry = Safe([this, step] { RunWhileOpen([this, step] { return ClaimAsync(step); }); });
    if (!co_await m_treasure.TryClaimCurrentStepAsync(Payload().placement, retry)) {
        claim.Dispose();
        co_return Follow();  // shows changes that were ignored during the claim, such as a new period
    }
    TrackClaimed(step, progressBefore);
    co_await ShowClaimAsync(step, progressBefore);
    Render();
}

Engine::DisposableAction EndlessTreasurePopupPresenter::BeginClaim() {
    m_isClaiming = true;
    View().SetInteractionEnabled(false);
    return Engine::DisposableAction([this] {
        m_isClaiming = false;
        View().SetInteractionEnabled(true);
    });
}

Task<> EndlessTreasurePopupPresenter::ShowClaimAsync(EndlessTreasureStepViewData step, int32_t progressBefore) {
    auto& input = Get<BlockableInput>();
    if (step.kind == EndlessTreasureStepKind::Paid) {
        co_await Get<Services::Purchases::IRewardsCompleteFlow>().WaitForCloseAsync();
    }
    co_await input.WithBlockUI(View().PlayClaimIntroAsync());
    if (step.kind != EndlessTreasureStepKind::Paid) co_await input.WithBlockUI(FlyStepAsync(step.rewards));
    auto state = m_treasure.GetPopupState();
    if (state.resourceEnabled && step.resourceAmount > 0 && state.currentResourceTarget > 0) {
        Get<Velmora::Input::IVibrationService>().Play(VibrationType::RigidImpact);
        Get<Services::Audio::AudioSourceManager>().PlayClip(step.resourceAmount > 1
                                                                ? Services::Audio::AudioClipType::RewardMultiple
                                                                : Services::Audio::AudioClipType::RewardSingle);
        co_await input.WithBlockUI(
            View().FillProgressAsync(progressBefore, state.resourceProgress, state.currentResourceTarget));
    }
    co_await input.WithBlockUI(View().PlayClaimShiftAsync(state, Contents()));
    if (!state.isCompleted) {
        Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::LockUnlock);
        co_await input.WithBlockUI(View().PlayUnlockAsync());
    }
    if (state.hasPendingResourceReward) co_await ShowMilestoneAsync(state);
    if (m_treasure.GetPopupState().isCompleted) co_await input.WithBlockUI(View().PlayCompletedTransitionAsync());
}

Task<> EndlessTreasurePopupPresenter::FlyStepAsync(std::vector<Services::Rewards::GameRewardEntry> rewards) {
    // Adds the coins and lives to their counters even if the flight is cut short.
    const Engine::DisposableAction landed([&services = Services()] { RewardFlights::CreditAll(services); });
    try {
        const auto items = co_await Get<RewardFlights::Bought::RewardsShow>().PrepareAsync(View(), std::move(rewards),
                                                                                           std::string(m_treasure.Id()));
        View().PlaceRewardsOverStep(items);
        co_await FlyRewardsAsync(Services(), View(), items);
    } catch (const std::exception& error) {
        Get<Velmora::Logging::IGlobalLogger>().Error("Failed to resolve endless treasure step rewards. {0}", error.what());
    }
}

// Shows the gift of a full bar. The player gets it with a tap. If the window or the game is closed before the tap, the
// gift is given later without a popup.
Task<> EndlessTreasurePopupPresenter::ShowMilestoneAsync(EndlessTreasurePopupState state) {
    const auto id = Resolve(GameWindowsNames::EndlessTreasureGiftPopup);
    const Engine::DisposableAction closes([this, id] { Run(Windows().CloseAsync(id)); });
    TaskSource<> resolved;
    co_await Windows().ShowAsync(id,
                                 EndlessTreasureGiftPopupPayload{
                                     .giftIndex = state.currentResourceRewardIndex,
                                     .rewards = std::move(state.currentResourceRewards),
                                     .placement = Payload().placement,
                                     .onClaimStarted = [&treasure = m_treasure, placement = Payload().placement](
                                                           int32_t) { treasure.TryClaimCurrentMilestoneReward(placement); },
                                     // Completes `resolved` even if the window does not open or is closed early.
                                     .onResolved = [answer = Answer<>(resolved)](int32_t) mutable { answer.SetValue(); }});
    co_await resolved.Wait();
}

Task<> EndlessTreasurePopupPresenter::ShowLateMilestoneAsync() {
    const Engine::DisposableAction claim = BeginClaim();
    co_await Get<Engine::Frame>().Next();  // lets the reward screen of the purchase open first
    co_await Get<Services::Purchases::IRewardsCompleteFlow>().WaitForCloseAsync();
    co_await ShowMilestoneAsync(m_treasure.GetPopupState());
    Render();
}

// ---- Analytics

void EndlessTreasurePopupPresenter::TrackClick(const char* action, const char* type) {
    Get<GameplayScreenAnalytics>().SendPopupActionEvent(
        {.placement = Payload().placement,
         .screenName = Keys::ScreenName,
         .action = action,
         .actionType = *type ? std::optional<std::string>(type) : std::nullopt});
}

void EndlessTreasurePopupPresenter::TrackScreenAction(const char* action) {
    const auto state = m_treasure.GetPopupState();
    m_analytics.SendScreenAction(EndlessTreasureEventAnalytics::BuildEventId(state.eventStartUtc),
                                 EndlessTreasureEventAnalytics::ScreenTypeOf(state.screenType), state.resourceModeEnabled,
                                 action);
}

LiveOpsPhase EndlessTreasurePopupPresenter::Phase(const EndlessTreasurePopupState& state,
                                                  EndlessTreasureStepKind kind) const {
    return {.liveOpsId = EndlessTreasureEventAnalytics::BuildEventId(state.eventStartUtc),
            .stageNum = m_phase.StageNum(),
            .stageId = EndlessTreasureEventAnalytics::StageIdOf(kind),
            .phaseNum = m_phase.PhaseNum(),
            .timeLeft = static_cast<int32_t>(std::chrono::floor<std::chrono::seconds>(state.timeLeft).count())};
}

void EndlessTreasurePopupPresenter::TrackClaimed(const EndlessTreasureStepViewData& step, int32_t progressBefore) {
    const auto state = m_treasure.GetPopupState();
    const LiveOpsPhase phase = Phase(state, step.kind);
    m_analytics.SendPhaseFinish(phase, m_phase.SecondsOnStage(),
                                state.isCompleted ? Keys::ReasonFinalReward : Keys::ReasonStageOpen);
    const int32_t collected = state.resourceProgress - progressBefore;
    if (state.resourceModeEnabled && collected > 0) {
        m_analytics.SendTokenCollected(phase, state.resourceProgress, collected);
    }
    if (state.isCompleted) TrackScreenAction(Keys::ScreenActionFinalReward);
    TrackNextStage(state);
}

void EndlessTreasurePopupPresenter::TrackNextStage(const EndlessTreasurePopupState& state) {
    if (state.VisibleSteps().empty() || state.currentStepIndex == m_phase.StartedStageIndex()) return;
    m_phase.BeginStage(state.currentStepIndex, state.currentResourceRewardIndex + (state.hasPendingResourceReward ? 1 : 0));
    m_analytics.SendPhaseStart(Phase(state, state.VisibleSteps().front().kind));
}

}
