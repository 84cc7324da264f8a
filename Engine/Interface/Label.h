/*
 * Joins a graphic with styled text and reports the text's size plus padding to layouts.
 */
#pragma once

#include "Engine/Interface/Graphic.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Text/StyledText.h"

namespace Engine {

class Label : public Graphic, public StyledText, public IContentSize {
public:
    Label(Engine::Interface& interface, const TextStyles& styles, const Texts& texts)
        : Graphic(interface), StyledText(styles, texts) {
        /* A label alone doesn't make its object take touches. */
        touchable = false;
    }

    void Draw(Drawing::Painter& painter, Color shown) override;
    float ContentWidth() const override { return PreferredSize().x + padding.left + padding.right; }
    float ContentHeight(float width) const override {
        /* With paddings of 10, a width of 200 leaves 180 for the text. */
        return PreferredSize(width - padding.left - padding.right).y + padding.bottom + padding.top;
    }

    RECORD(Label);

protected:
    void OnAwake() override;
};

}
