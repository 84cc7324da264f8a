#include "Engine/Interface/Arrival.h"

#include "Engine/Interface/Canvas.h"
#include "Engine/Movement/Properties.h"

namespace Engine {

RECORD_MEMBERS(Arrival, "Arrival")

void Arrival::Begin(float delay) {
    End();
    auto* group = Owner().Get<CanvasGroup>();
    if (!group) group = &Owner().Add<CanvasGroup>();
    m_scale = Owner().Scale();
    m_alpha = std::exchange(group->alpha, 0.0f);
    Owner().SetScale(m_scale * 0.6f);
    m_growing = m_tweens.To(ScaleOf(Owner()), m_scale, 0.22f).Eased(Movement::Ease::OutBack).Delayed(delay).Unscaled();
    m_fading = m_tweens.To(MemberOf(*group, &CanvasGroup::alpha), m_alpha, 0.1f).Delayed(delay).Unscaled();
}

void Arrival::End() {
    if (!m_growing) return;
    m_growing.Kill();
    m_fading.Kill();
    Owner().SetScale(m_scale);
    Owner().Get<CanvasGroup>()->alpha = m_alpha;
}

void Arrival::OnDisable() {
    End();
    AreaPart::OnDisable();
}

}
