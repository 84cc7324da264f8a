#pragma once

#include "Engine/Interface/Area.h"
#include "Engine/Math/Color.h"

namespace Engine {

namespace Drawing {
class Painter;
}

// Something of the interface that can be seen and, unless it says otherwise, touched.
class Graphic : public Component {
public:
    explicit Graphic(Interface& interface) : m_interface(interface) {}

    Color color;
    // Whether touches end here or go through to what lies behind.
    bool touchable = true;

    Engine::Area& Area() const { return *m_area; }
    const Rect& LocalRect() const { return m_area->LocalRect(); }

    // Draws itself in its area, with `color` as it comes out of the groups around it.
    virtual void Draw(Drawing::Painter& painter, Color shown) = 0;

    RECORD(Graphic);

protected:
    void OnAwake() override;
    void OnEnable() override;
    void OnDisable() override;
    Engine::Interface& Interface() const { return m_interface; }

private:
    Engine::Interface& m_interface;
    Engine::Area* m_area = nullptr;
};

}
