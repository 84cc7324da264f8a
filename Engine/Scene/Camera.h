#pragma once

#include "Engine/Math/Color.h"
#include "Engine/Objects/Object.h"

namespace Engine {

class Camera : public Component {
public:
    float size = 5;  // half the visible height, in world units
    Color background = Colors::Black;

    void SetScreen(Vector2 pixels) { m_screen = pixels; }
    Vector2 Screen() const { return m_screen; }
    float Aspect() const { return m_screen.y > 0 ? m_screen.x / m_screen.y : 1; }

    // Matrix from world positions to window pixels. The origin is the window's lower left corner.
    Matrix3x2 View() const;
    Vector2 ToScreen(Vector2 world) const { return View() * world; }
    Vector2 ToWorld(Vector2 pixels) const { return View().Inverse() * pixels; }

    RECORD(Camera);

private:
    Vector2 m_screen{1080, 1920};
};

}
