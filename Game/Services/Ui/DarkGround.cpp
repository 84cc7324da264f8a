#include "Game/Services/Ui/DarkGround.h"

#include "Engine/Movement/Properties.h"

namespace Game::Services::Ui {

RECORD_MEMBERS(DarkGround, "DarkGround", ground)
RECORD_MEMBERS(Darkens, "Darkens")

void DarkGround::Come() {
    if (++m_wanted == 1) FadeTo(0.62f, 0.2f, 0);
}

// Another window may follow at once.
void DarkGround::Go() {
    if (--m_wanted == 0) FadeTo(0, 0.15f, 0.3f);
}

void DarkGround::FadeTo(float alpha, float seconds, float delay) {
    m_fading.Kill();
    if (!ground) return;
    ground->Owner().SetActive(true);
    m_fading =
        m_tweens
            .Run(*ground, ground->color.a, alpha, seconds, [image = ground.Get()](float shown) { image->color.a = shown; })
            .Delayed(delay)
            .Unscaled()
            .OnComplete([this, alpha] {
                if (alpha == 0) ground->Owner().SetActive(false);
            });
}

void Darkens::OnEnable() {
    AreaPart::OnEnable();
    for (auto* around = Owner().Parent(); around && !m_ground; around = around->Parent())
        m_ground = around->Get<DarkGround>();
    if (m_ground) m_ground->Come();
}

void Darkens::OnDisable() {
    if (m_ground) m_ground->Go();
    m_ground = {};
    AreaPart::OnDisable();
}

}
