#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Input/Pointer.h"
#include "Engine/Interface/Graphic.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"

namespace Engine {

class Button : public Component, public IPointerPress, public IPointerClick {
public:
    explicit Button(Tweens& tweens) : m_tweens(tweens) {}

    // To change this at run time, call SetInteractable, which also changes the sprite.
    bool interactable = true;
    // Name of the sprite that the button shows while it isn't interactable.
    std::string unavailable;
    float pressedScale = 0.94f;
    bool ignoresStrayTaps = false;

    Signal<> clicked;

    void SetInteractable(bool isInteractable);

    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnPointerClick(const Pointer& pointer) override;
    bool IgnoresStrayTaps() const override { return ignoresStrayTaps; }

    RECORD(Button);

protected:
    void OnAwake() override;
    void OnDisable() override { ResetScale(); }

private:
    bool CanBePressed() const;
    void ScaleTo(float factor, float seconds, Movement::Easing easing);
    void ResetScale();

    Tweens& m_tweens;
    Tween m_press;
    float m_ownScale = 0;  // scale before the press; 0 if the button is neither pressed nor growing back
    float m_ownMargin = 0;
    std::string m_available;
};

// Shows one of two objects, or slides a knob between the ends of its bar.
class Toggle : public Component, public IPointerClick {
public:
    explicit Toggle(Tweens& tweens) : m_tweens(tweens) {}

    bool isOn = false;
    bool interactable = true;
    Reference<Object> on;
    Reference<Object> off;
    Reference<Area> knob;

    Signal<bool> changed;

    void Set(bool value);
    void SetSilently(bool value);
    void OnPointerClick(const Pointer& pointer) override;

    RECORD(Toggle);

protected:
    void OnAwake() override { Show(isOn ? 1 : 0); }

private:
    void Show(float place);

    Tweens& m_tweens;
    Tween m_slide;
};

// `value` goes from 0 (left end) to 1 (right end).
class Slider : public Component, public IPointerPress, public IPointerDrag {
public:
    static constexpr bool NeedsPlace = true;

    float value = 0;
    Reference<Area> handle;
    Reference<Area> fill;

    Signal<float> changed;

    void Set(float newValue);
    void SetSilently(float newValue);

    float DragThreshold() const override { return 0; }
    void OnPointerDown(const Pointer& pointer) override { Follow(pointer); }
    void OnPointerUp(const Pointer&) override {}
    void OnBeginDrag(const Pointer&) override {}
    void OnDrag(const Pointer& pointer) override { Follow(pointer); }
    void OnEndDrag(const Pointer&) override {}

    RECORD(Slider);

protected:
    void OnAwake() override { Show(); }

private:
    void Follow(const Pointer& pointer);
    void Show();
};

}
