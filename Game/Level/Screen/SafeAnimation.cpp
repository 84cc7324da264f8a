#include "Game/Level/Screen/SafeAnimation.h"

#include "Game/Services/Content/Audio/ButtonWithAudio.h"

namespace Game::Level {

RECORD_MEMBERS(SafeAnimation, "SafeAnimation", safeAnimation)
RECORD_MEMBERS(CompleteStageAnimation, "CompleteStageAnimation", safeAnimation, shineFX, coinsFX)

// Calls a copy, because the callback may start another animation, which replaces the stored callbacks.
static void Call(const std::function<void()>& callback) {
    if (const auto kept = callback) kept();
}

void SafeAnimation::PlayInGameSafeAnimation(std::function<void()> vibration, std::function<void()> onComplete) {
    m_hasStarted = false;
    m_vibration = std::move(vibration);
    m_onCoinsCompleted = nullptr;
    m_onCompleted = std::move(onComplete);
    PlaySafeSequence(0);
}

void SafeAnimation::PlayWinScreenSafeAnimation(std::function<void()> vibration, std::function<void()> onStart,
                                               std::function<void()> onCoinsCompleted, std::function<void()> onCompleted) {
    m_hasStarted = false;
    m_vibration = std::move(vibration);
    m_onStarted = std::move(onStart);
    m_onCoinsCompleted = std::move(onCoinsCompleted);
    m_onCompleted = std::move(onCompleted);
    PlaySafeSequence(WinScreenDelay);
}

void SafeAnimation::PlaySafeSequence(float startDelay) {
    m_sequence.Kill();
    m_isRunning = true;
    m_hasCompleted = false;
    m_events = safeAnimation->event.Subscribe([this](const Engine::ClipEvent& event) {
        if (event.name == "coin") return CoinArrived();
        OnAnimationEventCalled(static_cast<AnimationType>(event.number));
    });
    const auto* clip = safeAnimation->Clips().Find("open");
    m_sequence = m_tweens.NewSequence(Owner())
                     .Wait(startDelay)
                     .Call([this] {
                         safeAnimation->Owner().SetActive(true);
                         safeAnimation->Play("open");
                         SafeAnimationStarted();
                     })
                     .Wait(clip ? clip->length : LengthWithoutClip)
                     .Call([this] { SafeAnimationComplete(); });
}

void SafeAnimation::OnAnimationEventCalled(AnimationType type) {
    switch (type) {
        case AnimationType::OnSafeOpened:
            return OnSafeOpened();
        case AnimationType::OnSafeAnimationCompleted:
            return SafeAnimationComplete();
        case AnimationType::OnSafeAnimationStarted:
            return SafeAnimationStarted();
    }
}

void SafeAnimation::SafeAnimationStarted() {
    if (std::exchange(m_hasStarted, true)) return;
    Services::Audio::PlayClip(World(), Services::Audio::AudioClipType::CoinsWinScreenClip);
    Call(m_onStarted);
}

void SafeAnimation::SafeAnimationComplete() {
    if (std::exchange(m_hasCompleted, true)) return;
    m_isRunning = false;
    Call(m_onCompleted);
}

void SafeAnimation::CoinArrived() {
    Call(std::exchange(m_onCoinsCompleted, nullptr));
    Call(m_vibration);
}

void SafeAnimation::CompleteSafeAnimation() {
    if (!m_isRunning) return;
    StopSafeAnimation();
    Call(m_onCompleted);
}

void SafeAnimation::StopSafeAnimation() {
    m_sequence.Kill();
    m_hasStarted = m_hasCompleted = m_isRunning = false;
    safeAnimation->Stop();
    safeAnimation->Owner().SetActive(false);
}

void CompleteStageAnimation::StopSafeAnimation() {
    SafeAnimation::StopSafeAnimation();
    Show(shineFX, false);
    Show(coinsFX, false);
}

void CompleteStageAnimation::SafeAnimationStarted() {
    Show(shineFX, true);
    SafeAnimation::SafeAnimationStarted();
}

void CompleteStageAnimation::SafeAnimationComplete() {
    Show(shineFX, false);
    Show(coinsFX, false);
    SafeAnimation::SafeAnimationComplete();
}

}
