#pragma once

#include "Engine/Interface/Area.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Templates.h"

namespace Game::Services::Ui {

// The dark ground right below a window. Touches go through it.
class Shade : public Engine::AreaPart {
public:
    // Of all that lies behind it.
    float darkness = 0;
    Engine::Tween fading;
    RECORD(Shade);
};

// Has everything behind the newest window of a layer go dark, the older windows as well. It stands on the layer. The screen gets
// no darker behind several than behind one, and when one follows another the player sees only the panels change.
class DarkGround : public Engine::AreaPart {
public:
    DarkGround(Engine::Tweens& tweens, Engine::Templates& templates) : m_tweens(tweens), m_templates(templates) {}
    RECORD(DarkGround);

    // What lies behind this window of the layer is dark from now on, until the shade goes.
    Shade& Come(const Engine::Object& window);
    void Go(Shade& shade);

private:
    Shade* FindFree(const Engine::Object& window) const;
    Engine::Tween Fade(Shade& shade, float darkness, float seconds);
    void Mix() const;

    Engine::Tweens& m_tweens;
    Engine::Templates& m_templates;
};

// A part of a window that has everything behind the window go dark for as long as it is active. Common/Dim has it.
class Darkens : public Engine::AreaPart {
public:
    RECORD(Darkens);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Engine::Handle<DarkGround> m_ground;
    Engine::Handle<Shade> m_shade;
};

}
