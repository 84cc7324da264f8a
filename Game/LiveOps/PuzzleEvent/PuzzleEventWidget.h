#pragma once

#include "Game/LiveOps/Events/EventWidget.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"

namespace Game::LiveOps::PuzzleEvent {

// The button on the main screen, into which pieces fly. Who will play the event soon sees it behind a lock.
class PuzzleEventWidget : public EventWidget {
public:
    explicit PuzzleEventWidget(Engine::Container& services)
        : EventWidget(services, services.Get<PuzzleEventSystem>(),
                      {Services::RewardsBuffer::RewardType::Puzzles, Services::RewardsBuffer::RewardOrigin::Events}) {}

    Task<> HandleTapAsync() override {
        if (m_puzzle.IsRunning() && m_puzzle.IsUnlockedByLevel()) m_puzzle.ShowGame();
        co_return;
    }

private:
    bool IsShown() const override {
        return m_puzzle.IsWidgetActive() || (m_puzzle.IsInitialized() && m_puzzle.IsFreshlyCompleted());
    }

    void Decorate(FeatureWidgetState& state) const override {
        constexpr double UnlockSeconds = 3;
        const double now = Get<Engine::Frame>().Time(Engine::TimeKind::Unscaled);
        if (m_puzzle.TakeWidgetUnlock()) m_unlockedAt = now;
        state.hasEnrichElements = m_unlockedAt && now < *m_unlockedAt + UnlockSeconds;
        state.hasNotification = m_puzzle.IsEnoughTokens() || m_puzzle.IsGiftPopupAvailable();
        state.useAlternativeIcon = !m_puzzle.IsUnlockedByLevel();
        if (m_puzzle.IsWidgetActive() && m_puzzle.IsUnlockedByLevel()) return;
        state.endsAtUtc.reset();
        state.title = m_puzzle.IsUnlockedByLevel()
                          ? std::to_string(m_puzzle.ArtworksComplete()) + "/" + std::to_string(m_puzzle.Artworks().size())
                          : "LVL " + std::to_string(m_puzzle.MinLevel());
    }

    PuzzleEventSystem& m_puzzle = Get<PuzzleEventSystem>();
    mutable std::optional<double> m_unlockedAt;  // the lock falls off while one looks
};

}
