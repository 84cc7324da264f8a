#include "Game/Level/Screen/GameplayHeaderView.h"

#include "Engine/Movement/Properties.h"
#include "Game/Services/Content/Audio/ButtonWithAudio.h"

namespace Game::Level {

RECORD_MEMBERS(GameplayHeaderView, "GameplayHeaderView")

void GameplayHeaderView::SetLevelNumber(int32_t levelNumber) {
    m_levelNumber->SetTextByKey("GameScreen/LevelNumber", {std::to_string(levelNumber)});
}

void GameplayHeaderView::SetSteps(int32_t steps) {
    m_restoring.Kill();
    m_counting.Kill();
    const bool isLimited = steps >= 0;
    m_stepsCounter->Owner().SetActive(isLimited);
    m_unlimited->SetActive(!isLimited);
    if (!isLimited) return;
    m_stepsCounter->SetText(std::to_string(steps));
    PlayTextSwitch(steps);
}

void GameplayHeaderView::RestoreStepsCount(int32_t steps, bool withAnimation) {
    if (!withAnimation) return SetSteps(steps);
    m_restoring.Kill();
    m_restoring = m_tweens.NewSequence(Owner()).Wait(PreStepsRestoreAnimationDelay).Call([this, steps] {
        Services::Audio::PlayClip(World(), Services::Audio::AudioClipType::CorgiRaceBoostersMany);
        m_counting = m_colors->AnimateToValue(0, steps);
        PlayTextSwitch(steps);
    });
}

void GameplayHeaderView::SetMovedAway(bool isMovedAway) {
    constexpr float Height = 400, Duration = 0.2f;
    if (std::exchange(m_isMovedAway, isMovedAway) == isMovedAway) return;
    m_tweens.To(MemberOf(*Owner().Get<Engine::Area>(), &Engine::Area::offset), Engine::Vector2{0, isMovedAway ? Height : 0},
                Duration);
}

void GameplayHeaderView::PlayTextSwitch(int32_t steps) {
    m_colors->PulseToWhite().OnComplete(
        [this, steps] { steps > LastMoves ? m_colors->SwitchToDefault() : m_colors->SwitchToRed(); });
}

}
