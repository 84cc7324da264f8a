#pragma once

#include "Engine/Interface/Image.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"

namespace Game::Services::Ui {

// The dark ground below all windows of a layer, which has this. When one window follows another it stays, and the player sees
// only the panels change. Touches go through it.
class DarkGround : public Engine::AreaPart {
public:
    explicit DarkGround(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Reference<Engine::Image> ground;
    RECORD(DarkGround);

    // Counts those who want it.
    void Come();
    void Go();

private:
    void FadeTo(float alpha, float seconds, float delay);

    Engine::Tweens& m_tweens;
    Engine::Tween m_fading;
    int32_t m_wanted = 0;
};

// A part of a window that wants the dark ground of its layer for as long as it is active. Common/Dim has it.
class Darkens : public Engine::AreaPart {
public:
    RECORD(Darkens);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Engine::Handle<DarkGround> m_ground;
};

}
