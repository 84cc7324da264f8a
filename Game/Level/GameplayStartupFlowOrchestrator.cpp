#include "Game/Level/GameplayStartupFlowOrchestrator.h"

#include <algorithm>

#include "Engine/Frame/Frame.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"

namespace Game::Level {

using Engine::Task;
using namespace Services::LayerCommunication;

GameplayStartupFlowOrchestrator::GameplayStartupFlowOrchestrator(Engine::Container& services, IGameWindowView& view)
    : ServiceUser(services), m_view(view), m_tutorials(services), m_flow(Get<Engine::Frame>().Errors()) {}

void GameplayStartupFlowOrchestrator::StartCollection(const GameplayStartupStepsCollectionStartedEvent& level) {
    ResetFlowState();
    m_isRequested = true;
    m_isMagnetEnabled = level.isMagnetEnabled;
    m_isHammerEnabled = level.isHammerEnabled;
}

bool GameplayStartupFlowOrchestrator::TryEnqueueStep(GameplayStartupStep step) {
    if (!m_isRequested) return false;
    const bool isKnown = step == m_currentStep || std::ranges::count(m_queue, step) > 0;
    if (!isKnown) m_queue.push_back(step);
    return true;
}

void GameplayStartupFlowOrchestrator::CompleteCollection() {
    if (m_isRequested && m_flow.IsIdle()) m_flow.Run(ShowStepsAsync());
}

void GameplayStartupFlowOrchestrator::CompleteStep(const GameplayStartupStepCompletedEvent& completed) {
    if (!m_stepCompleted || completed.step != m_currentStep) return;
    Engine::TaskSource<> current = *m_stepCompleted;
    current.SetValue();
}

Task<> GameplayStartupFlowOrchestrator::ShowStepsAsync() {
    if (!m_queue.empty()) co_await Get<Services::LoadingScreen::LoadingScreenService>().UntilGoneAsync();
    while (!m_queue.empty()) {
        m_currentStep = m_queue.front();
        m_queue.pop_front();
        const Engine::TaskSource<> completed = m_stepCompleted.emplace();
        if (co_await m_tutorials.ShowAsync(m_currentStep)) co_await completed.Wait();
        m_stepCompleted.reset();
        m_currentStep = GameplayStartupStep::None;
    }
    m_view.LockUI("Startup", true);
    if (m_isMagnetEnabled || m_isHammerEnabled) co_await PlayStarterBoosterAnimationAsync();
    m_view.LockUI("Startup", false);
    m_isRequested = false;
    m_layers.Send(GameplayStartupFlowCompletedEvent{});
}

Task<> GameplayStartupFlowOrchestrator::PlayStarterBoosterAnimationAsync() {
    if (!m_boosters) co_return;
    m_view.ShowStarterBoosterSkipButton(true);
    const Engine::DisposableAction hideSkip([this] { m_view.ShowStarterBoosterSkipButton(false); });
    m_boosterDelay.emplace();
    bool isSkipped = false;
    try {
        co_await Get<Engine::Frame>().Seconds(StarterBoosterAnimationDelay, m_boosterDelay->Token());
    } catch (const Engine::Cancelled&) {
        isSkipped = true;
    }
    m_boosterDelay.reset();
    if (isSkipped || !m_boosters) co_return;
    co_await m_boosters->Play({.isMagnetEnabled = m_isMagnetEnabled,
                               .isHammerEnabled = m_isHammerEnabled,
                               .stock = m_stock,
                               .onAddedToStock = [this] { m_layers.Send(StarterBoosterCardAddedToStockEvent{}); }},
                              Get<Services::Audio::AudioSourceManager>());
}

void GameplayStartupFlowOrchestrator::TrySkipStarterBoosterAnimation() {
    if (m_boosterDelay) return m_boosterDelay->Cancel();
    if (m_boosters) m_boosters->Skip();
}

void GameplayStartupFlowOrchestrator::ResetFlowState() {
    m_flow.EndAll();
    if (m_isRequested) m_view.LockUI("Startup", false);
    m_isRequested = m_isMagnetEnabled = m_isHammerEnabled = false;
    m_queue.clear();
    m_currentStep = GameplayStartupStep::None;
    m_stepCompleted.reset();
    m_boosterDelay.reset();
}

}
