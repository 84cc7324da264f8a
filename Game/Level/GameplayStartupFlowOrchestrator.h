#pragma once

#include <deque>

#include "Engine/Tasks/TaskScope.h"
#include "Game/Board/Boosters/StarterBoosterStartAnimation.h"
#include "Game/Level/LevelTutorials.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Level {

using Services::Windows::IGameWindowView;

// What is shown before a level can be played: while it is built, tutorials queue up. Then they come one at a time, and after
// them the boosters that the player brings fly into the stock.
class GameplayStartupFlowOrchestrator : Engine::ServiceUser {
public:
    GameplayStartupFlowOrchestrator(Engine::Container& services, IGameWindowView& view);

    // Of the board. Without it, no boosters fly.
    void SetStarterBoosterStartAnimation(const Services::LayerCommunication::StarterBoosterStartAnimationViewEvent& event) {
        m_boosters = event.view;
        m_stock = event.stock;
    }

    void StartCollection(const Services::LayerCommunication::GameplayStartupStepsCollectionStartedEvent& level);
    // False if no level is starting: the tutorial can be shown at once. One that waits or is seen does not wait again.
    bool TryEnqueueStep(GameplayStartupStep step);
    void CompleteCollection();
    void CompleteStep(const Services::LayerCommunication::GameplayStartupStepCompletedEvent& completed);
    void TrySkipStarterBoosterAnimation();

    void ResetFlowState();

private:
    static constexpr double StarterBoosterAnimationDelay = 0.6;

    Engine::Task<> ShowStepsAsync();
    Engine::Task<> PlayStarterBoosterAnimationAsync();

    IGameWindowView& m_view;
    const LevelTutorials m_tutorials;
    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
    Engine::Handle<Board::StarterBoosterStartAnimation> m_boosters;
    Engine::Vector2 m_stock;

    bool m_isRequested = false;
    bool m_isMagnetEnabled = false;
    bool m_isHammerEnabled = false;
    std::deque<GameplayStartupStep> m_queue;
    GameplayStartupStep m_currentStep = GameplayStartupStep::None;
    std::optional<Engine::TaskSource<>> m_stepCompleted;
    std::optional<Engine::CancellationSource> m_beforeBoosters;  // skips the moment before they come
    Engine::TaskScope m_flow;
};

}
