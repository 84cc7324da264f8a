#pragma once

#include "Engine/Interface/Area.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"

namespace Game::Shop {

class PackContentIconBounceAnimator : public Engine::AreaPart {
public:
    explicit PackContentIconBounceAnimator(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Reference<Engine::Object> target;  // this component's object if empty
    bool playOnEnable = true;
    Engine::Vector3 startScale{1, 1, 1};
    Engine::Vector3 finalScale{1, 1, 1};
    Engine::Vector3 scaleDown{0.5f, 0.5f, 1};
    Engine::Vector3 scaleUp{1.1f, 1.1f, 1};
    // In seconds. Each round consists of the start delay and `loopDuration`.
    float animationStartDelay = 1.8f;
    float loopDuration = 55.0f / 12;
    float scaleDownDuration = 1.0f / 6;
    float scaleUpDuration = 0.25f;
    float scaleSettleDuration = 0.25f;
    RECORD(PackContentIconBounceAnimator);

    void Play();
    void Stop();
    // Takes effect at the next call of `Play`.
    PackContentIconBounceAnimator& SetAnimationStartDelay(float seconds);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Engine::Tweens& m_tweens;
    Engine::Sequence m_sequence;
};

}
