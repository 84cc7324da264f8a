#pragma once

#include "Engine/Text/Texts.h"
#include "Game/LiveOps/Events/EventWidget.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/Windows/Contracts/MenuFlowSignals.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::LiveOps::PuzzleEvent {

class PuzzleEventWidget : public EventWidget {
public:
    explicit PuzzleEventWidget(Engine::Container& services)
        : EventWidget(services, services.Get<PuzzleEventSystem>(),
                      {Services::RewardsBuffer::RewardType::Puzzles, Services::RewardsBuffer::RewardOrigin::Events}) {}

    void RefreshWidget() override {
        if (IsShown() && m_puzzle.TakeWidgetUnlock()) m_unlocking.Run(UnlockAsync());
        EventWidget::RefreshWidget();
    }
    Task<> HandleTapAsync() override {
        if (m_puzzle.IsRunning() && m_puzzle.IsUnlockedByLevel()) m_puzzle.ShowGame();
        co_return;
    }

private:
    bool IsShown() const override {
        return m_puzzle.IsWidgetActive() || (m_puzzle.IsInitialized() && m_puzzle.IsFreshlyCompleted());
    }

    void Decorate(FeatureWidgetState& state) const override {
        state.hasEnrichElements = m_isUnlocking;
        state.hasNotification = m_puzzle.IsEnoughTokens() || m_puzzle.IsGiftPopupAvailable();
        state.useAlternativeIcon = !m_puzzle.IsUnlockedByLevel();
        if (m_puzzle.IsWidgetActive() && m_puzzle.IsUnlockedByLevel()) return;
        state.endsAtUtc.reset();
        state.title = m_puzzle.IsUnlockedByLevel()
                          ? std::to_string(m_puzzle.ArtworksComplete()) + "/" + std::to_string(m_puzzle.Artworks().size())
                          : Get<Engine::Texts>().Get("PuzzleEvent/Level", {std::to_string(m_puzzle.MinLevel())});
    }

    // Shows a lock that falls off the button. After the animation, the lock is removed from the button's state, so that
    // the animation does not play again when the player next comes to the main screen.
    Task<> UnlockAsync() {
        m_isUnlocking = true;
        co_await Get<Engine::Frame>().Seconds(3);
        m_isUnlocking = false;
        WidgetStatePublisher::RefreshWidget();
    }

    PuzzleEventSystem& m_puzzle = Get<PuzzleEventSystem>();
    bool m_isUnlocking = false;
    Engine::TaskScope m_unlocking{Get<Engine::Frame>().Errors()};
    // The event's pictures may arrive while the main screen is already open.
    Engine::Subscription m_arrived =
        Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<Services::LayerCommunication::PuzzleEventLayerEvent>(
            [this](const auto& event) {
                const bool isHome = Get<Services::Windows::MenuFlowSignals>().IsRootScreenShown.Value();
                if (event.eventType == PuzzleLayerEventType::SystemInitialized && isHome) RefreshWidget();
            });
};

}
