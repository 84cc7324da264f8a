#include "Game/Winning/PiggyBankWinWidgetView.h"

#include <algorithm>
#include <cmath>

#include "Engine/Objects/World.h"
#include "Game/Services/Content/Audio/ButtonWithAudio.h"

namespace Game::Winning {

void PiggyBankWinWidgetView::Initialize(const PiggyBankFill& fill) {
    m_isFull = fill.IsFull();
    Owner().SetActive(true);
    m_full->Owner().SetActive(false);
    m_widget->Play("WidgetWinStreak_show");
    m_time->SetText(fill.timeLeft);
    m_notification->SetActive(fill.hasNotification);
    SetProgress(fill.previousProgress);
    if (m_pig || fill.icon.empty()) return;
    auto& pig = Add<BaseView>(*m_icon, fill.icon, {{"royal", fill.hasEnrichElements ? "true" : "false"}});
    m_pig = pig.Owner().Get<Animator>();
}

void PiggyBankWinWidgetView::SetProgress(float progress) {
    // Makes even a small progress visible.
    constexpr float MinProgressThreshold = 0.13f;
    m_fill->anchor.max.x = progress > 0 ? std::clamp(progress, MinProgressThreshold, 1.0f) : 0;
}

Task<> PiggyBankWinWidgetView::PlayPigAnimationAsync() {
    constexpr double StartContentAnimationDelay = 1;
    co_await Seconds(StartContentAnimationDelay);
    m_full->Owner().SetActive(m_isFull);
    if (m_isFull) {
        Services::Audio::PlayClip(World(), Services::Audio::AudioClipType::FullPiggyBankClip);
        m_full->Play("PiggyFull_bubble");
    }
    if (m_pig) m_pig->Play(m_isFull ? "PiggyFull" : "PiggyReward");
}

Task<> PiggyBankWinWidgetView::AnimateProgress(float from, float to, double duration) {
    auto& frame = World().Frame();
    for (double elapsed = 0; elapsed < duration; elapsed += frame.Delta()) {
        const double left = 1 - elapsed / duration;
        SetProgress(std::lerp(from, to, static_cast<float>(1 - left * left * left)));
        co_await Seconds(0);
    }
    SetProgress(to);
}

Task<> PiggyBankWinWidgetView::PlayHideAnimation() {
    constexpr double HideFullPiggyBankAnimationDelay = 0.5;
    if (m_isFull) co_await Seconds(HideFullPiggyBankAnimationDelay);
    m_full->Owner().SetActive(false);
    co_await m_widget->PlayToEnd("WidgetWinStreak_hide");
    Owner().SetActive(false);
}

}
