#include "Game/LiveOps/LavaQuest/LavaQuestMiniGame.h"

#include "Game/LiveOps/Events/PrizeText.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::LiveOps::LavaQuest {

using namespace Services::Windows;
using enum LavaQuestAnimationType;
using Services::TopBar::HoodCounterId;
using Velmora::Windows::WindowsInstanceToken;
using Velmora::Windows::WindowsService;

void LavaQuestLauncher::Launch(std::string source) {
    m_invokeSource = std::move(source);
    Get<Session::MiniGameService>().LaunchMiniGame(MiniGameId());
}

std::unique_ptr<Session::IMiniGameLogicController> LavaQuestLauncher::CreateLogicController() {
    return std::make_unique<LavaQuestMiniGameController>(Services());
}

bool LavaQuestLauncher::HasPending() const {
    return m_quest.HasPendingAnimationData() || m_quest.EventState() == LavaQuestEventState::WaitingForRewardClaim;
}

LavaQuestMiniGameController::LavaQuestMiniGameController(Engine::Container& services)
    : FeaturePart(services), m_memory(Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource()),
      m_visit(Get<Engine::Frame>().Errors()) {}

Task<> LavaQuestMiniGameController::Initialize(Session::MiniGameContext& context) {
    if (auto* ads = Services().Try<Services::Ads::IAdsServiceProvider>()) ads->HideBanner();
    m_data = m_quest.TakeAnimationData().value_or(m_quest.DescribeBoard());
    try {
        m_area = std::make_unique<LavaQuestGameArea>(Services(), *context.container);
        m_area->Initialize(m_data, m_quest.GetPlayerIcon(), GetPrizeText(Services(), m_quest.GetRewards()));
    } catch (const std::exception& error) {
        // Without a board, the mini-game ends at once, and the player returns to the main screen.
        m_logger.Error(error, "[LavaQuestMiniGameController] The board could not be loaded");
        m_area.reset();
        if (context.exitAwaiter) context.exitAwaiter->SetValue();
        co_return;
    }
    auto& tutorial = Get<LavaQuestTutorialNotifier>();
    m_tutorial.push_back(tutorial.TutorialStepStarted.Subscribe([this](int32_t step) {
        if (step < 3) m_area->Highlight(static_cast<LavaQuestGameArea::Part>(step));
    }));
    m_tutorial.push_back(tutorial.TutorialEnded.Subscribe([this] { m_area->Highlight(LavaQuestGameArea::Part::Nothing); }));
    m_hood = Get<Services::TopBar::HoodAccessService>().AccessFrom(Services::TopBar::HoodAccessId{"LavaQuestMiniGame"});
}

void LavaQuestMiniGameController::OnReadyToShow() {
    if (m_area) m_visit.Run(VisitAsync());
}

Task<> LavaQuestMiniGameController::DeInitialize() {
    m_visit.EndAll();
    m_tutorial.clear();
    m_area.reset();
    m_hood.Dispose();
    co_return;
}

Task<WindowsInstanceToken> LavaQuestMiniGameController::Open(Velmora::Windows::WindowId window,
                                                             Velmora::Windows::AnyPayload payload) {
    const auto id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(window);
    auto token = co_await Get<WindowsService>().ShowAsync(id, std::move(payload), m_memory);
    if (!token) throw std::runtime_error("the window could not be opened");
    co_return token;
}

Task<> LavaQuestMiniGameController::VisitAsync() {
    try {
        WindowSignals signals;
        co_await ShowWindowAsync(signals);
        auto animation = PlayAnimationAsync(signals);
        co_await Get<Engine::Frame>().Until([&] { return animation.IsDone() || signals.closed.IsDone(); });
        if (animation.IsDone()) animation.Take();
        if (m_data.animationType == WinRun || m_quest.EventState() == LavaQuestEventState::WaitingForRewardClaim) {
            co_await ShowRewardScreenAsync();
        } else if (m_data.animationType == FailRunTimeExpired) {
            co_await signals.closed.Wait();
        } else {
            co_await AwaitCloseOrTimeExpiredAsync(signals);
        }
    } catch (const std::exception& error) {
        m_logger.Error(error, "[LavaQuestMiniGameController] The board was closed because of an error");
    }
    // Also reached after an error, so that the player always returns to the main screen.
    if (m_window) Get<WindowsService>().CloseInBackground(m_window);
    Get<Session::MiniGameService>().ExitMiniGame(Services::LiveOps::FeatureIds::LavaQuest);
}

Task<> LavaQuestMiniGameController::ShowWindowAsync(WindowSignals signals) {
    const auto type = m_data.animationType;
    const int32_t before = m_data.preAnimationActiveParticipants, total = m_quest.TotalBotsCount() + 1;
    if (type == FailRunTimeExpired) signals.timeIsUp.SetValue();
    m_window =
        co_await Open(GameWindowsNames::LavaQuestWindow,
                      LavaQuestWindowPayload{.invokeSource = Get<LavaQuestLauncher>().InvokeSource(),
                                             .closeCompletionSource = signals.closed,
                                             .eventEndSecondsLeft = std::chrono::duration<float>(m_quest.TimeLeft()).count(),
                                             .shouldAnimateCompetitors = type != None && type != FailRun,
                                             .fromActiveParticipants = before,
                                             .toActiveParticipants = std::max(before - m_data.competitorsDelta, 0),
                                             .participantsCountChanged = m_data.competitorsDelta > 0,
                                             .animationCompletionSource = signals.counted,
                                             .playerFail = type == FailRun,
                                             .shouldAnimateStageChange = m_data.IsWon(),
                                             .shouldTrackEventTimer = type != FailRunTimeExpired,
                                             .fromStep = m_data.startIslandIndex,
                                             .toStep = m_data.startIslandIndex + (m_data.IsWon() ? 1 : 0),
                                             .totalParticipants = std::max(total, before),
                                             .stageChangeRequestSource = signals.mayCountSteps,
                                             .stageChangeCompletionSource = signals.hasCountedSteps,
                                             .timeExpiredRequestSource = signals.timeIsUp});
}

Task<> LavaQuestMiniGameController::PlayAnimationAsync(WindowSignals signals) {
    auto moving = m_area->PlayAnimation(m_data);
    if (m_data.IsWon()) {
        co_await std::move(moving);
        signals.mayCountSteps.SetValue();
        co_await signals.hasCountedSteps.Wait();
        moving = m_area->PlaySinkAnimation(m_data);
    }
    co_await signals.counted.Wait();
    co_await std::move(moving);
}

Task<> LavaQuestMiniGameController::ShowRewardScreenAsync() {
    Engine::TaskSource<> closed;
    auto screen = co_await Open(GameWindowsNames::LavaQuestRewardScreen, LavaQuestRewardScreenPayload{closed});
    m_hood.ShowCounter(HoodCounterId::Coins, true);
    co_await closed.Wait();
    co_await screen.CloseAsync();
    m_hood.HideCounter(HoodCounterId::Coins, true);
}

Task<> LavaQuestMiniGameController::AwaitCloseOrTimeExpiredAsync(WindowSignals signals) {
    co_await Get<Engine::Frame>().Until([&] { return signals.closed.IsDone() || m_quest.HasPendingAnimationData(); });
    if (signals.closed.IsDone()) co_return;
    const auto data = m_quest.TakeAnimationData();
    if (data && data->animationType == FailRunTimeExpired) {
        signals.timeIsUp.SetValue();
        co_await Get<Velmora::Input::BlockableInput>().WithBlockUI(m_area->PlayAnimation(*data));
    }
    co_await signals.closed.Wait();
}

}
