#pragma once

#include "Game/Level/Screen/BoosterControlsView.h"
#include "Game/Level/Screen/GameplayAreaLayoutView.h"
#include "Game/Level/Screen/GameplayDescriptionPanelView.h"
#include "Game/Level/Screen/GameplayHeaderView.h"
#include "Game/Level/Screen/InGameStreakView.h"
#include "Game/Services/Interface/Ui/LockSet.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Level {

// The window around the board.
class GameWindowView : public WindowView, public IGameWindowView {
public:
    GameWindowView() { ignoreBackButton = true; }
    void PreInitialize() override;
    void Activate() override;
    void Dispose() override { m_description->StopDescriptionAnimation(); }

    void SetPlayingGameplayAnimations(bool isPlaying) override;
    bool IsPlayingGameplayAnimations() const override { return m_isPlayingGameplayAnimations; }
    void SetPlayingFeedback(bool isPlaying) override { m_isPlayingFeedback = isPlaying; }
    bool IsPlayingFeedback() const override { return m_isPlayingFeedback; }

    Engine::Object& WildJokerButtonTransform() override { return m_boosters->BoosterWildJokerTransform(); }
    Engine::Object& GameWindowTransform() override { return Owner(); }
    GameplayWindowParameters RequestGameplayWindowParameters() const override;
    void UpdateMovesPanelLayout(Engine::Vector2 anchor, Engine::Vector2 worldSize) override;

    void SetLevelNumber(int32_t levelNumber) override;
    void SetSteps(int32_t steps) override;
    void RestoreSteps(int32_t steps, bool withAnimation) override;
    void SetDescriptionText(std::string_view key, Description kind) override {
        m_description->SetDescriptionText(key, kind);
    }

    void SetInGameStreakView(bool isEnabled, bool isNewUI, int32_t minLevel) override;
    void InitInGameStreakView(const InGameStreakBar& bar) override;
    void UpdateInGameStreakView(const InGameStreakBar& bar, bool isGameWon, std::function<void()> onComplete) override;
    void ResetInGameStreakView() override { m_streak->ResetState(); }
    void HideInGameStreakInfo() override { m_streak->HideInfoBubble(); }
    void StopStageCompleteAnimation() override { m_streak->StopStageCompleteAnimation(); }

    void SetHintCount(int32_t count, BoosterState state) override { m_boosters->SetHintCount(count, state); }
    void SetUndoCount(int32_t count, bool isActive, BoosterState state) override {
        m_boosters->SetUndoCount(count, isActive, state);
    }
    void SetWildJokerCount(int32_t count, BoosterState state) override { m_boosters->SetWildJokerCount(count, state); }
    void SetBoosterPrices(int32_t hint, int32_t undo, int32_t wildJoker) override {
        m_boosters->SetBoosterPrices(hint, undo, wildJoker);
    }
    void SetAdsLoadingState(Core::BoosterType booster, bool isLoading) override {
        m_boosters->SetAdsLoadingState(booster, isLoading);
    }
    void SetWildJokerButtonState(bool isVisible) override { m_boosters->SetWildJokerButtonState(isVisible); }
    void SetWildJokerSelectionButtonState(bool isPopupActive) override;
    void MakeRoomForCounters(bool areShown) override;
    void WildJokerTutorial(bool isActive) override { m_boosters->WildJokerTutorial(isActive); }

    void BounceHint(bool isOn) override { m_boosters->BounceHint(isOn); }
    Engine::Sequence BuildUndoBounceSequence() override { return m_boosters->BuildUndoBounceSequence(); }
    void BounceUndoNewUI() override { m_boosters->BounceUndoNewUI(); }
    void StopBounceUndoNewUI() override { m_boosters->StopBounceUndoNewUI(); }
    float UndoShakeDurationNewUI() const override { return m_boosters->undoShakeDuration; }
    bool UndoButtonState() const override { return m_boosters->UndoButtonState(); }

    Task<> StartCoinsForMovesAnimation(CoinsForMoves coins, Engine::CancellationToken token) override;
    void StopAnimation() override;

    void LockUI(const std::string& holder, bool isLocked) override { m_locks.SetLocked(holder, isLocked); }
    void ShowStarterBoosterSkipButton(bool isVisible) override { m_starterBoosterSkip->Owner().SetActive(isVisible); }
    Task<> ShowUIAsync(Engine::CancellationToken token) override;
    void HideUI() override { Trigger("end"); }

private:
    void Trigger(std::string_view name);

    bool m_isPlayingGameplayAnimations = false;
    bool m_isPlayingFeedback = false;
    IMovesToCoinsAnimationView* m_coins = nullptr;  // null if the window has no coin animation

    Control<Button> m_pause{this, "Pause", PausePressed};
    Control<Button> m_hint{this, "Hint", HintButtonPressed, Blocked::DuringShow};
    Control<Button> m_undo{this, "Undo", UndoButtonPressed, Blocked::DuringShow};
    Control<Button> m_wildJoker{this, "WildJoker", WildJokerButtonPressed, Blocked::DuringShow};
    Control<Button> m_starterBoosterSkip{this, "StarterBoosterSkip", StarterBoosterAnimationSkipPressed,
                                         Blocked::DuringShow};

    Control<GameplayHeaderView> m_header{this, "Header"};
    Control<BoosterControlsView> m_boosters{this, "Boosters"};
    Control<GameplayDescriptionPanelView> m_description{this, "Description"};
    Control<GameplayAreaLayoutView> m_layout{this, "Layout"};
    Control<InGameStreakView> m_streak{this, "Streak"};

    Control<Engine::CanvasGroup> m_headerAndDescription{this, "Column"};
    Control<Engine::Area> m_pausePlace{this, "Pause"};
    Control<Animator> m_pauseAnimator{this, "Pause"};
    Control<Animator> m_streakAnimator{this, "Streak"};
    Control<Animator> m_headerPlaces{this, "Header"};
    Control<Engine::Area> m_movesPanel{this, "MovesPanel"};
    Control<Object> m_lock{this, "Lock"};
    Services::Ui::LockSet m_locks{[this](Services::Ui::LockState state) {
        // When the game closes, the level may unlock the window after the window's objects have been destroyed.
        if (m_lock.Get()) m_lock->SetActive(state == Services::Ui::LockState::Locked);
    }};
};

}
