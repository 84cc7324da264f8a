#pragma once

#include "Engine/Interface/Area.h"

namespace Engine {

// A layer of the interface with a place of its own in the order. The outermost canvas of a tree fits its drawing to the
// window: it is at least as wide and as high as `reference`, in whatever shape the window has.
class Canvas : public AreaPart {
public:
    // Those below 0 lie behind the world, the others in front of it.
    int32_t order = 0;
    Vector2 reference{1080, 1920};

    // Pixels of the window for each unit of the canvas.
    float ScaleFactor() const { return m_scale; }

    RECORD(Canvas);

private:
    friend class Interface;
    float m_scale = 1;
};

// Fades, switches off or opens to touches everything below it. What has faded to nothing still takes touches.
class CanvasGroup : public AreaPart {
public:
    float alpha = 1;
    // Without it the controls below do not answer; touches still end at them.
    bool interactable = true;
    bool blocksTouches = true;

    RECORD(CanvasGroup);
};

// Cuts off what reaches out of its area.
class Clip : public AreaPart {
public:
    RECORD(Clip);
};

// Keeps its area out of the notch and the round corners of the screen.
class SafeArea : public AreaPart {
public:
    RECORD(SafeArea);
};

}
