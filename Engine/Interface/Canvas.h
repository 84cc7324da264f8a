#pragma once

#include "Engine/Interface/Area.h"

namespace Engine {

// The outermost canvas of a tree fills the window. It is scaled so that its size in units is at least `reference`,
// whatever the proportions of the window are.
class Canvas : public AreaPart {
public:
    // Canvases with an order below 0 are drawn behind the world and take no touches.
    int32_t order = 0;
    Vector2 reference{1080, 1920};

    // Window pixels per unit of an outermost canvas. Always 1 for a nested canvas.
    float ScaleFactor() const { return m_scale; }

    RECORD(Canvas);

private:
    friend class Interface;
    float m_scale = 1;
};

// Fades or disables its object and all objects below it in the tree, or lets touches pass through them. Content with an
// alpha of 0 still takes touches.
class CanvasGroup : public AreaPart {
public:
    float alpha = 1;
    bool interactable = true;
    bool blocksTouches = true;

    RECORD(CanvasGroup);
};

class Clip : public AreaPart {
public:
    RECORD(Clip);
};

// Makes its object fill the parent object, except for the parts under the notch and the round corners of the screen.
class SafeArea : public AreaPart {
public:
    RECORD(SafeArea);
};

}
