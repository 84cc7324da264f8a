#include "Game/LiveOps/Digging/Screen/DiggingScreen.h"

#include <cmath>

#include "Engine/Events/WaitAsync.h"
#include "Engine/Tasks/Together.h"
#include "Game/LiveOps/Digging/DiggingUiHelper.h"
#include "Game/LiveOps/Events/EventCountdown.h"
#include "Game/RewardFlights/Landing.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"

namespace Game::LiveOps::Digging::inline Screen {

using Services::Audio::AudioClipType;
using Velmora::Input::VibrationType;
using enum DiggingCellTapResult;
namespace Keys = DiggingAnalyticsKeys;

void DiggingScreenPresenter::Initialize() {
    KeepUntilGone(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::DiggingScreen));
    On(View().ClosePressed, [this]() -> Task<> {
        if (!Payload().awaiter) co_return co_await CloseAsync();  // with an awaiter, the caller closes the screen
        Payload().awaiter.SetValue();
    });
    On(View().InfoPressed, [this] { return Windows().ShowAsync(Resolve(GameWindowsNames::DiggingInfoPopup)); });
    On(View().CellTapped, [this](int32_t x, int32_t y) { OnCellTapped(x, y); });

    // The tutorial needs ground in which the player has not dug yet.
    if (IsTutorialDue() && !m_ground.HasPendingReward()) m_ground.RegenerateCurrentStage();
    m_ground.EnsureStageGenerated();
    On(m_digging.OnTokensChanged, [this] { ShowTokens(); });
    On(m_ground.OnStageChanged, [this] {
        m_audio.PlayClip(AudioClipType::DiggingSwipeChest);
        ShowStage();
    });
    On(m_ground.OnStageCompleted, [this] { RunWhileOpen([this] { return CompleteStageAsync(); }); });
    ShowStage();
    ShowTime();
    m_analytics.SendScreenShow(m_digging.EventId(), m_ground.CurrentStageNumber(), Keys::DefaultPhaseNum);
    RunWhileOpen([this] { return BeginAsync(); });
}

// If the player closes the screen before the award of a completed stage has been given, gives it now.
void DiggingScreenPresenter::Release() {
    m_teaching = {};
    // The coins and lives of this award will not fly to their counters.
    if (m_awards.GrantStageReward()) RewardFlights::CreditAll(Services());
}

Task<> DiggingScreenPresenter::BeginAsync() {
    constexpr double Arrival = 0.56;
    const auto* ground = m_ground.CurrentState();
    if (!ground) co_return;
    // This function gives the award only if the stage was already completed when the screen opened. If the player
    // completes the stage during the waits below, CompleteStageAsync gives the award.
    const bool isStageOver = ground->isCompleted;
    co_await Get<Engine::Frame>().Seconds(Arrival);
    co_await Get<Services::LoadingScreen::LoadingScreenService>().UntilGoneAsync();
    if (isStageOver && m_ground.HasPendingReward()) {
        m_awards.GrantStageReward();
        co_await ShowRewardsAsync(m_awards.Award(m_ground.CurrentStageNumber()));
    }
    if (isStageOver && !m_digging.IsCompleted()) m_ground.ClaimStageReward();
    if (m_digging.IsCompleted()) View().ShowAllRewardsCollectedOverlay();
    if (IsTutorialDue()) m_teaching = RunTutorialAsync();
}

void DiggingScreenPresenter::ShowStage() {
    m_isLocked = false;
    if (const auto* state = m_ground.CurrentState()) {
        const auto* goals = Get<DiggingStageJsonLoader>().GoalLayout(state->stageIndex + 1);
        View().BindStage(*state, goals ? *goals : DiggingGoalLayoutEntry());
    }
    ShowTokens();
    std::vector<DiggingStageAwardSummary> awards;
    for (int32_t stage = 1; stage <= m_ground.TotalStages(); ++stage) awards.push_back(m_awards.Award(stage));
    View().BindStageRewardsBar(std::move(awards), m_ground.CurrentStageNumber() + (m_digging.IsCompleted() ? 1 : 0),
                               Get<Shop::SpecialPackViewContentBuilder>());
    m_phaseStart = Get<Engine::Frame>().Clock().Seconds();
    m_analytics.SendPhaseStart(Phase());
}

void DiggingScreenPresenter::ShowTime() {
    if (m_digging.IsCompleted()) return View().SetTimer("Digging/Completed");
    RunWhileOpen([this]() -> Task<> {
        co_await CountDownAsync(Services(), m_digging, "Digging/Finished", [this](const std::string& text) {
            View().SetTimer(m_digging.IsCompleted() ? "Digging/Completed" : text);
        });
        ShowTokens();
    });
}

LiveOpsPhase DiggingScreenPresenter::Phase() const {
    const int32_t stage = m_ground.CurrentStageNumber();
    const auto left = std::chrono::floor<std::chrono::seconds>(m_digging.TimeLeft()).count();
    return {.liveOpsId = m_digging.EventId(),
            .stageNum = stage,
            .stageId = "digging_stage_" + std::to_string(stage),
            .phaseNum = Keys::DefaultPhaseNum,
            .timeLeft = static_cast<int32_t>(left)};
}

// ---- A tap on the ground

void DiggingScreenPresenter::OnCellTapped(int32_t x, int32_t y) {
    if (m_isLocked) return;
    auto tap = m_ground.TryTapCell(x, y);
    if (tap.result == Ignored) return ShakeRock(x, y);
    if (tap.result == NotEnoughTokens) return RunWhileOpen([this, cell = tap.cell] { return OfferTokensAsync(cell); });
    m_audio.PlayClip(AudioClipType::DiggingBlockDestroy);
    Vibrate(VibrationType::MediumImpact);
    if (tap.result == Damaged) {
        const auto& state = *m_ground.CurrentState();
        return View().SetCellDamaged(tap.cell, state.cellDurability[static_cast<size_t>(tap.cell)]);
    }
    View().SetCellOpened(tap.cell);
    RunWhileOpen([this, tap = std::move(tap)] { return ShowFindsAsync(tap); });
    m_opened.Fire();
}

void DiggingScreenPresenter::ShakeRock(int32_t x, int32_t y) {
    const auto* state = m_ground.CurrentState();
    if (!state || state->isCompleted) return;
    const size_t cell = state->Index(x, y);
    if (!state->cellOpened[cell]) View().ShakeCell(static_cast<int32_t>(cell));
}

Task<> DiggingScreenPresenter::OfferTokensAsync(int32_t cell) {
    if (!co_await Get<DiggingUiHelper>().TryShowTokenOfferPopup(Keys::OfferAuto))
        View().ShowNotEnoughTokensToast(cell, !m_digging.IsRunning());
}

Task<> DiggingScreenPresenter::ShowFindsAsync(DiggingCellTap tap) {
    ++m_shown;
    const Engine::DisposableAction shown([this] { --m_shown; });
    if (tap.collectedBonus) {
        m_audio.PlayClip(AudioClipType::DiggingSingleBooster);
        View().AnimateBonusCollected(*tap.collectedBonus);
    }
    if (tap.foundObject) {
        Vibrate(VibrationType::LightImpact);
        co_await ShowFoundAsync(*tap.foundObject);
    }
    if (tap.moles.empty()) co_return;
    m_isLocked = true;
    View().SetBoardInteractable(false);
    const Engine::DisposableAction free([this] { m_isLocked = false; });
    for (const auto& mole : tap.moles) co_await ShowMoleAsync(mole);
    View().SetBoardInteractable(true);
}

Task<> DiggingScreenPresenter::ShowMoleAsync(const DiggingMoleActivationResult& result) {
    for (const int32_t cell : result.affectedCells) View().ShakeCell(cell);
    m_audio.PlayClip(AudioClipType::DiggingMoleJump);
    Vibrate(VibrationType::HeavyImpact);
    co_await View().PlayMoleJump(result.mole);
    for (const int32_t cell : result.openedCells) View().SetCellOpened(cell);
    if (const auto* state = m_ground.CurrentState()) {
        for (const int32_t cell : result.affectedCells) {
            const auto index = static_cast<size_t>(cell);
            if (!state->cellOpened[index]) View().SetCellDamaged(cell, state->cellDurability[index]);
        }
    }
    if (!result.collectedBonuses.empty()) m_audio.PlayClip(AudioClipType::DiggingSingleBooster);
    for (const size_t bonus : result.collectedBonuses) View().AnimateBonusCollected(bonus);
    std::vector<Task<>> flights;
    for (const size_t object : result.foundHiddenObjects) flights.push_back(ShowFoundAsync(object));
    co_await Engine::AllOf(std::move(flights));
}

Task<> DiggingScreenPresenter::ShowFoundAsync(size_t object) {
    m_audio.PlayClip(AudioClipType::DiggingGemFly);
    co_await View().AnimateHiddenObjectFound(object);
    m_audio.PlayClip(AudioClipType::DiggingGemInstall);
    Vibrate(VibrationType::MediumImpact);
}

// ---- The end of a stage

Task<> DiggingScreenPresenter::CompleteStageAsync() {
    const auto award = m_awards.Award(m_ground.CurrentStageNumber());
    m_analytics.SendPhaseFinish(Phase(), static_cast<int32_t>(Get<Engine::Frame>().Clock().Seconds() - m_phaseStart));
    EndTutorial();
    // The stage is completed inside TryTapCell, before OnCellTapped starts the animations of this tap. Wait until they
    // have begun and ended.
    auto& frame = Get<Engine::Frame>();
    co_await frame.Next();
    co_await frame.Until([this] { return m_shown == 0; });
    Vibrate(VibrationType::Success);
    m_awards.GrantStageReward();
    co_await ShowRewardsAsync(award);
    Vibrate(VibrationType::LightImpact);
    m_audio.PlayClip(AudioClipType::DiggingSingleBooster);
    co_await View().AnimateStageRewardClaimed(award.stageNumber);
    m_ground.ClaimStageReward();
    if (!m_digging.IsCompleted()) co_return;
    View().ShowAllRewardsCollectedOverlay();
    View().SetTimer("Digging/Completed");
}

Task<> DiggingScreenPresenter::ShowRewardsAsync(const DiggingStageAwardSummary& award) {
    if (award.rewards.empty()) co_return;
    // Adds the coins and lives to the balance that the player sees, even if their flight is cut short.
    const Engine::DisposableAction landed([&services = Services()] {
        RewardFlights::CreditCoins(services);
        RewardFlights::CreditInfiniteLives(services);
    });
    TaskSource<bool> seen;
    co_await Windows().ShowAsync(Resolve(GameWindowsNames::DiggingStageRewardPopup),
                                 PurchaseSuccessRewardsPayload{.rewards = award.rewards,
                                                               .awaiter = seen,
                                                               .waitForTapBeforeFly = true,
                                                               .appearStaggerSec = 0.06f,
                                                               .flyStaggerSec = 0.1f,
                                                               .rewardVariantId = "digging"});
    Vibrate(VibrationType::MediumImpact);
    co_await seen.Wait();
}

// ---- Tutorial

Task<> DiggingScreenPresenter::RunTutorialAsync() {
    auto& frame = Get<Engine::Frame>();
    double start = frame.Clock().Seconds();
    int32_t step = 0;
    const auto finishStep = [&] {
        const double now = frame.Clock().Seconds();
        m_analytics.SendTutorialStep(++step, static_cast<int32_t>(std::nearbyint(now - std::exchange(start, now))));
    };
    m_analytics.SendPopupShow(m_digging.EventId(), Keys::Tutorial);
    m_digging.EnsureAtLeast(m_digging.TokenAmountTutorial());
    for (int stroke = 0; stroke < 2; ++stroke) {
        const auto goal = m_ground.CurrentState() ? FindGoalToShow(*m_ground.CurrentState()) : std::nullopt;
        if (!goal) break;
        // In the second step, all cells of the object stay bright, so that the player sees the part that is already
        // uncovered.
        const auto& object = m_ground.CurrentState()->hiddenObjects[goal->object];
        View().TutorialCellStep(goal->cell, stroke > 0 ? object.cellIndices : std::vector<int32_t>(),
                                "Digging/TutorialText1");
        co_await Engine::WaitAsync(m_opened);
        finishStep();
    }
    View().TutorialHide();
    co_await frame.Until([this] { return m_shown == 0; });
    View().TutorialChargeHint("Digging/Tutorial/Text2");
    co_await Engine::WaitAsync(View().TutorialContinueTapped);
    finishStep();
    View().TutorialRewardBarHint("Digging/Tutorial/Text3");
    co_await Engine::WaitAsync(View().TutorialContinueTapped);
    finishStep();
    m_digging.MarkTutorialShown();
    View().TutorialHide();
}

// A player who has completed a stage needs no tutorial.
void DiggingScreenPresenter::EndTutorial() {
    m_teaching = {};
    if (m_digging.IsTutorialShown()) return;
    m_digging.MarkTutorialShown();
    View().TutorialHide();
}

}
