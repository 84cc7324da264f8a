#pragma once

#include <deque>

#include "Engine/Tasks/TaskScope.h"
#include "Game/Board/Boosters/StarterBoosterStartAnimation.h"
#include "Game/Level/LevelTutorials.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Level {

using Services::Windows::IGameWindowView;

// Shows tutorials and the booster animation before a level can be played. While the level is built, tutorials are
// collected in a queue. They are shown one at a time. Then the magnet and the hammer that the player has chosen for
// this level fly into the stock.
class GameplayStartupFlowOrchestrator : Engine::ServiceUser {
public:
    GameplayStartupFlowOrchestrator(Engine::Container& services, IGameWindowView& view);

    void SetStarterBoosterStartAnimation(const Services::LayerCommunication::StarterBoosterStartAnimationViewEvent& event) {
        m_boosters = event.view;
        m_stock = event.stock;
    }

    void StartCollection(const Services::LayerCommunication::GameplayStartupStepsCollectionStartedEvent& level);
    // Returns false if no level is starting. The caller then shows the tutorial itself.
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
    std::optional<Engine::CancellationSource> m_boosterDelay;
    Engine::TaskScope m_flow;
};

}
