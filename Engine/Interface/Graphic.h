#pragma once

#include "Engine/Interface/Area.h"
#include "Engine/Math/Color.h"

namespace Engine {

namespace Drawing {
class Painter;
}

// An object may have several graphics, such as a picture and a text; each is drawn over the previous one.
class Graphic : public Component {
public:
    explicit Graphic(Interface& interface) : m_interface(interface) {}
    static constexpr bool NeedsPlace = true;

    Color color;
    bool touchable = true;
    // Distance from the edges of the area: left, bottom, right, top.
    Insets padding;

    Engine::Area& Area() const { return *m_area; }
    // The area without the padding, in the object's own space.
    Rect LocalRect() const;

    // `shown` is `color`, with the alpha of all surrounding groups applied.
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
