/*
 * Restyles the text when the label wakes and draws it laid out in the padded area, unless it is
 * empty.
 */
#include "Engine/Interface/Label.h"

#include "Engine/Drawing/Painter.h"

namespace Engine {

RECORD_MEMBERS_OF(Label, Graphic, "Label", text, style, fontSize, shrinksTo, horizontal, vertical, wraps)

void Label::OnAwake() {
    Graphic::OnAwake();
    Restyle();
}

void Label::Draw(Drawing::Painter& painter, Color shown) {
    if (!text.empty()) painter.Draw(LaidOut(LocalRect()), Owner().WorldMatrix(), shown);
}

}
