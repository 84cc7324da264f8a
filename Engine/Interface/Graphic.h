#pragma once

#include "Engine/Interface/Area.h"
#include "Engine/Math/Color.h"

namespace Engine {

namespace Drawing {
class Painter;
}

// Something of the interface that can be seen and, unless it says otherwise, touched. An object may have several, such as
// a picture and the words on it: each is drawn over the one before.
class Graphic : public Component {
public:
    explicit Graphic(Interface& interface) : m_interface(interface) {}
    static constexpr bool NeedsPlace = true;

    Color color;
    // Whether touches end here or go through to what lies behind.
    bool touchable = true;
    // How far it keeps inside its area: left, bottom, right, top.
    Insets padding;

    Engine::Area& Area() const { return *m_area; }
    // What it fills, in its object's own space.
    Rect LocalRect() const;

    // Draws itself in its rectangle, with `color` as it comes out of the groups around it.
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
