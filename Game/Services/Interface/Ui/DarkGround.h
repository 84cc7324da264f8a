#pragma once

#include "Engine/Interface/Area.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Templates.h"

namespace Game::Services::Ui {

// A dark image right behind a window. Touches pass through it.
class Shade : public Engine::AreaPart {
public:
    // How dark everything behind the window is, from 0 to 1.
    float darkness = 0;
    Engine::Tween fading;
    RECORD(Shade);
};

// Add this to an object whose children are windows. It darkens everything behind the newest window that has an active
// `Darkens`, including older windows. Several open windows darken the screen no more than one does.
class DarkGround : public Engine::AreaPart {
public:
    DarkGround(Engine::Tweens& tweens, Engine::Templates& templates) : m_tweens(tweens), m_templates(templates) {}
    RECORD(DarkGround);

    // `window` is a child of this component's object.
    Shade& AddBehind(const Engine::Object& window);
    void Remove(Shade& shade);

private:
    Shade* FindUnused(const Engine::Object& window) const;
    Engine::Tween Fade(Shade& shade, float darkness, float seconds);
    void UpdateAlphas() const;

    Engine::Tweens& m_tweens;
    Engine::Templates& m_templates;
};

// A part of a window. While it is active, everything behind the window is dark. The template Common/Dim contains one.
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
