#pragma once

#include <functional>

#include "Engine/Interface/Area.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"

namespace Game::Level {

// What the clip of a safe tells as it passes, by the number of its events.
enum class AnimationType : int32_t { OnSafeOpened = 3, OnSafeAnimationCompleted = 4, OnSafeAnimationStarted = 5 };

// Something opens and coins come out, each of which the hand feels. The clip "open" shows it; an event "coin" is a coin that
// has arrived. Beginning and end are told once, by the clip or by the time that it takes, whichever comes first.
class SafeAnimation : public Engine::AreaPart {
public:
    explicit SafeAnimation(Engine::Tweens& tweens) : m_tweens(tweens) {}

    static constexpr float WinScreenDelay = 0.8f;  // seconds
    static constexpr float LengthWithoutClip = 3.0f;

    Engine::Reference<Engine::Animator> safeAnimation;  // on an object that is seen only meanwhile
    RECORD(SafeAnimation);

    void PlayInGameSafeAnimation(std::function<void()> vibration, std::function<void()> onComplete);
    // The same on a window that is still opening: it begins after `WinScreenDelay`. `onCoinsCompleted` is called when the first
    // coin arrives.
    void PlayWinScreenSafeAnimation(std::function<void()> vibration, std::function<void()> onStart,
                                    std::function<void()> onCoinsCompleted, std::function<void()> onCompleted);
    // As if it had not been played. Nobody is told.
    virtual void StopSafeAnimation();
    // Brings one that runs to its end at once.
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

// One with a shine around it while it is open.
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
