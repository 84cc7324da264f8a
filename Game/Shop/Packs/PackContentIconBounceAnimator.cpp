#include "Game/Shop/Packs/PackContentIconBounceAnimator.h"

#include <algorithm>

#include "Engine/Movement/Properties.h"

namespace Game::Shop {

using Engine::Ease;

RECORD_MEMBERS(PackContentIconBounceAnimator, "PackContentIconBounce", target, playOnEnable, startScale, finalScale,
               scaleDown, scaleUp, animationStartDelay, loopDuration, scaleDownDuration, scaleUpDuration,
               scaleSettleDuration)

void PackContentIconBounceAnimator::Play() {
    Stop();
    Engine::Object& picture = target ? *target : Owner();
    picture.SetScale(startScale);
    const auto scaleTo = [&](Engine::Vector3 scale, float seconds) {
        return m_tweens.To(ScaleOf(picture), scale, seconds).Eased(Ease::Linear);
    };
    const float rest = loopDuration - scaleDownDuration - scaleUpDuration - scaleSettleDuration;
    m_sequence = m_tweens.NewSequence(Owner())
                     .Wait(std::max(0.0f, animationStartDelay))
                     .Append(scaleTo(scaleDown, scaleDownDuration))
                     .Append(scaleTo(scaleUp, scaleUpDuration))
                     .Append(scaleTo(finalScale, scaleSettleDuration))
                     .Wait(std::max(0.0f, rest));
    m_sequence.WhileActive().Looped(Engine::Forever);
}

void PackContentIconBounceAnimator::Stop() {
    m_sequence.Kill();
    m_sequence = {};
}

PackContentIconBounceAnimator& PackContentIconBounceAnimator::SetAnimationStartDelay(float seconds) {
    animationStartDelay = std::max(0.0f, seconds);
    return *this;
}

void PackContentIconBounceAnimator::OnEnable() {
    AreaPart::OnEnable();
    if (playOnEnable) Play();
}

void PackContentIconBounceAnimator::OnDisable() {
    Stop();
    AreaPart::OnDisable();
}

}
