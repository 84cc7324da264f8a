#pragma once

#include "Engine/Interface/Graphic.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Text/Writing.h"

namespace Engine {

// A text of the interface.
class Label : public Graphic, public Writing, public IContentSize {
public:
    Label(Engine::Interface& interface, const TextStyles& styles, const Texts& texts)
        : Graphic(interface), Writing(styles, texts) {
        touchable = false;
    }

    void Draw(Drawing::Painter& painter, Color shown) override;
    float ContentWidth() const override { return Wanted().x + padding.left + padding.right; }
    float ContentHeight(float width) const override {
        return Wanted(width - padding.left - padding.right).y + padding.bottom + padding.top;
    }

    RECORD(Label);

protected:
    void OnAwake() override;
};

}
