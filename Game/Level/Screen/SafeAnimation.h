#pragma once

#include <functional>

#include "Engine/Interface/Area.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"

namespace Game::Level {

// Events of the clip "open". The values are the numbers of the events in the clip.
enum class AnimationType : int32_t { OnSafeOpened = 3, OnSafeAnimationCompleted = 4, OnSafeAnimationStarted = 5 };

// Plays the clip "open" when a stage of the streak is complete. Coins fly out of a large coin, which the code calls a
// safe. Each clip event "coin" triggers a vibration. The animation ends with the event OnSafeAnimationCompleted or
// after the length of the clip, whichever comes first.
class SafeAnimation : public Engine::AreaPart {
public:
    explicit SafeAnimation(Engine::Tweens& tweens) : m_tweens(tweens) {}

    static constexpr float WinScreenDelay = 0.8f;  // seconds
    static constexpr float LengthWithoutClip = 3.0f;

    Engine::Reference<Engine::Animator> safeAnimation;  // becomes visible when the animation starts
    RECORD(SafeAnimation);

    void PlayInGameSafeAnimation(std::function<void()> vibration, std::function<void()> onComplete);
    // For a window that is still opening: the animation starts after `WinScreenDelay`. `onCoinsCompleted` is called
    // at the first clip event "coin".
    void PlayWinScreenSafeAnimation(std::function<void()> vibration, std::function<void()> onStart,
                                    std::function<void()> onCoinsCompleted, std::function<void()> onCompleted);
    // Stops and hides the animation. No callbacks run.
    virtual void StopSafeAnimation();
    // Ends a running animation at once and calls its completion callback.
    void CompleteSafeAnimation();
    virtual void OnAnimationEventCalled(AnimationType type);

    bool IsRunning() const { return m_isRunning; }

protected:
    virtual void SafeAnimationStarted();
    virtual void SafeAnimationComplete();
    virtual void OnSafeOpened() {}

private:
    void PlaySafeSequence(float startDelay);
    void CoinArrived();

    Engine::Tweens& m_tweens;
    Engine::Sequence m_sequence;
    Engine::Subscription m_events;
    std::function<void()> m_vibration, m_onStarted, m_onCoinsCompleted, m_onCompleted;
    bool m_isRunning = false;
    bool m_hasStarted = false;
    bool m_hasCompleted = false;
};

class CompleteStageAnimation : public SafeAnimation {
public:
    using SafeAnimation::SafeAnimation;

    Engine::Reference<Engine::Object> shineFX;
    Engine::Reference<Engine::Object> coinsFX;
    RECORD(CompleteStageAnimation);

    void StopSafeAnimation() override;

protected:
    void SafeAnimationStarted() override;
    void SafeAnimationComplete() override;
    void OnSafeOpened() override { Show(coinsFX, true); }

private:
    static void Show(const Engine::Reference<Engine::Object>& effect, bool isVisible) {
        if (effect) effect->SetActive(isVisible);
    }
};

}
