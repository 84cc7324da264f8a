#include "Game/Services/Interface/Ui/DarkGround.h"

#include <algorithm>
#include <ranges>

#include "Engine/Interface/Image.h"

namespace Game::Services::Ui {

using Engine::Object;

RECORD_MEMBERS(Shade, "Shade")
RECORD_MEMBERS(DarkGround, "DarkGround")
RECORD_MEMBERS(Darkens, "Darkens")

Shade& DarkGround::AddBehind(const Object& window) {
    Shade* shade = FindUnused(window);
    if (shade) {
        shade->Owner().SetSiblingIndex(window.SiblingIndex() - 1);
    } else {
        shade = m_templates.Create("Common/Shade", Owner()).Get<Shade>();
        shade->Owner().SetSiblingIndex(window.SiblingIndex());
    }
    Fade(*shade, 0.62f, 0.2f);
    return *shade;
}

// The delay lets the next window take over the shade if it opens soon.
void DarkGround::Remove(Shade& shade) {
    Fade(shade, 0, 0.15f).Delayed(0.3f).OnComplete([&shade] { shade.Owner().Destroy(); });
}

// Returns the nearest shade behind `window`. Null if there is none, or if a visible window in between still needs it.
Shade* DarkGround::FindUnused(const Object& window) const {
    for (size_t place = window.SiblingIndex(); place-- > 0;) {
        const Object& below = *Owner().Children()[place];
        if (auto* shade = below.Get<Shade>()) return shade;
        if (below.IsActiveSelf()) break;
    }
    return nullptr;
}

Engine::Tween DarkGround::Fade(Shade& shade, float darkness, float seconds) {
    const auto show = [this, &shade](float now) {
        shade.darkness = now;
        UpdateAlphas();
    };
    shade.fading.Kill();
    return shade.fading = m_tweens.Run(shade, shade.darkness, darkness, seconds, show).Unscaled();
}

// Everything behind a shade must be at least as dark as the shade's `darkness`. Shades further in front already provide
// a part of this darkness, so the alpha of each shade only adds the rest.
void DarkGround::UpdateAlphas() const {
    float light = 1;
    for (const auto& child : Owner().Children() | std::views::reverse) {
        const auto* shade = child->Get<Shade>();
        if (!shade) continue;
        const float left = std::min(light, 1 - shade->darkness);
        child->Get<Engine::Image>()->color.a = 1 - left / light;
        light = left;
    }
}

void Darkens::OnEnable() {
    AreaPart::OnEnable();
    for (auto* window = &Owner(); window->Parent() && !m_ground; window = window->Parent()) {
        m_ground = window->Parent()->Get<DarkGround>();
        if (m_ground) m_shade = m_ground->AddBehind(*window);
    }
}

void Darkens::OnDisable() {
    if (m_ground && m_shade) m_ground->Remove(*m_shade);
    m_ground = {};
    AreaPart::OnDisable();
}

}
