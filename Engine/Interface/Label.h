#pragma once

#include <limits>

#include "Engine/Interface/Graphic.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Text/Writing.h"

namespace Engine {

// A text of the interface.
class Label : public Graphic, public Writing, public IContentSize {
public:
    Label(Engine::Interface& interface, const TextStyles& styles) : Graphic(interface), Writing(styles) { touchable = false; }

    void Draw(Drawing::Painter& painter, Color shown) override;
    float ContentWidth() const override { return Wanted(std::numeric_limits<float>::infinity()).x; }
    float ContentHeight(float width) const override { return Wanted(wraps ? width : std::numeric_limits<float>::infinity()).y; }

    RECORD(Label);

protected:
    void OnAwake() override;
};

}
