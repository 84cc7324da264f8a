#include "Game/Level/Screen/GameWindowView.h"

#include <algorithm>

#include "Engine/Objects/World.h"

namespace Game::Level {

using Engine::Vector2;

void GameWindowView::PreInitialize() {
    PausePressed.Block();
    m_coins = Owner().GetInChildren<IMovesToCoinsAnimationView>();
    if (!m_coins) return;
    BlockDuringShow(AnimationSkipPressed);
    On(m_coins->SkipPressed, [this] { AnimationSkipPressed.Fire(); });
}

void GameWindowView::Activate() {
    Activated.Fire();
    WindowView::Activate();
}

void GameWindowView::SetPlayingGameplayAnimations(bool isPlaying) {
    if (std::exchange(m_isPlayingGameplayAnimations, isPlaying) == isPlaying || !m_boosters.Get()) return;
    m_boosters->SetGameplayAnimationsState(isPlaying);
}

// ---- The header

void GameWindowView::SetLevelNumber(int32_t levelNumber) {
    m_header->SetLevelNumber(levelNumber);
    m_boosters->SetButtonsVisible(levelNumber > 1);
    m_description->HideImmediate();
    // The first level cannot be left, so it has no pause button.
    const bool canPause = levelNumber >= 2;
    m_pause->Owner().SetActive(canPause);
    if (canPause) PausePressed.Unblock();
    Trigger("idle");
}

void GameWindowView::SetSteps(int32_t steps) {
    StepsUpdated.Fire(steps);
    m_header->SetSteps(steps);
}

void GameWindowView::RestoreSteps(int32_t steps, bool withAnimation) {
    StepsUpdated.Fire(steps);
    m_header->RestoreStepsCount(steps, withAnimation);
}

void GameWindowView::MakeRoomForCounters(bool areShown) {
    m_header->SetMovedAway(areShown);
    m_boosters->SetMovedAway(areShown);
}

void GameWindowView::SetInGameStreakView(bool isEnabled, bool isNewUI, int32_t) {
    if (!isNewUI) {
        constexpr Vector2 OriginalPausePosition{-95, -109}, InGameStreakPausePosition{92, -77.8f};
        constexpr Vector2 TopRight{1, 1}, TopLeft{0, 1};
        m_pausePlace->anchor = isEnabled ? Engine::Anchor{TopLeft, TopLeft} : Engine::Anchor{TopRight, TopRight};
        m_pausePlace->offset = isEnabled ? InGameStreakPausePosition : OriginalPausePosition;
    }
    m_headerPlaces->Play(!isEnabled ? "Plain" : isNewUI ? "StreakNew" : "Streak");
    m_header->SetLevelNumberState(!isEnabled && !isNewUI);
    m_streak->Owner().SetActive(isEnabled);
}

void GameWindowView::InitInGameStreakView(const InGameStreakBar& bar) {
    m_streak->InitState(bar.slots, bar.filled);
    m_streak->SetRewardText(bar.coins);
}

void GameWindowView::UpdateInGameStreakView(const InGameStreakBar& bar, bool isGameWon, std::function<void()> onComplete) {
    m_streak->UpdateState(bar.slots, bar.filled, isGameWon, [this] { Vibrated.Fire(); }, std::move(onComplete));
    m_streak->SetRewardText(bar.coins);
}

Task<> GameWindowView::ShowUIAsync(Engine::CancellationToken token) {
    constexpr double Delay = 0.1;
    const auto life = Life();
    try {
        co_await World().Frame().Seconds(Delay, token);
    } catch (const Engine::Cancelled&) {
        co_return;
    }
    if (*life) Trigger("start");
}

void GameWindowView::Trigger(std::string_view name) {
    for (Animator* animator : {m_pauseAnimator.Get(), m_streakAnimator.Get()}) {
        if (animator) animator->SetTrigger(name);
    }
}

void GameWindowView::SetWildJokerSelectionButtonState(bool isPopupActive) {
    constexpr float InTheBackground = 0.25f;
    m_headerAndDescription->alpha = isPopupActive ? InTheBackground : 1;
    m_boosters->SetWildJokerSelectionButtonState(isPopupActive);
}

// ---- Layout of the board

GameplayWindowParameters GameWindowView::RequestGameplayWindowParameters() const {
    return m_layout.Get() ? m_layout->RequestGameplayWindowParameters() : GameplayWindowParameters();
}

void GameWindowView::UpdateMovesPanelLayout(Vector2 anchor, Vector2 worldSize) {
    // If the visible part of the world has this size, in world units, the panel is not scaled.
    constexpr Vector2 Standard{13.111f, 28.926f};
    if (!m_movesPanel.Get()) return;
    const Engine::Object& parent = *m_movesPanel->Owner().Parent();
    const Engine::Rect window = Owner().Get<Engine::Area>()->WindowRect();
    const Vector2 place = window.At({0.5f + anchor.x / worldSize.x, 0.5f + anchor.y / worldSize.y});
    const Vector2 local = parent.WorldMatrix().Inverse() * place;
    const Engine::Rect& room = parent.Get<Engine::Area>()->LocalRect();
    const Vector2 middle = Lerp(m_movesPanel->anchor.min, m_movesPanel->anchor.max, 0.5f);
    const float scale = std::max(Standard.x / worldSize.x, Standard.y / worldSize.y);
    m_movesPanel->Owner().SetScale(scale);
    // The panel is centred above the first column of the board. It is wider than the column, so it may have to move
    // right to stay on the screen.
    constexpr float HalfWidth = 150, Margin = 24;
    const Vector2 kept{std::max(local.x, room.Left() + HalfWidth * scale + Margin), local.y};
    m_movesPanel->offset = kept - room.At(middle);
    m_movesPanel->Owner().SetActive(true);
}

// ---- Coins

Task<> GameWindowView::StartCoinsForMovesAnimation(CoinsForMoves coins, Engine::CancellationToken token) {
    LockUI("Coins", true);
    if (m_coins) co_await m_coins->StartCoinsForMovesAnimation(std::move(coins), std::move(token));
}

void GameWindowView::StopAnimation() {
    LockUI("Coins", false);
    if (m_coins) m_coins->StopAnimation();
}

}
