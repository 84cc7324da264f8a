#include "Engine/Scene/TextRenderer.h"

#include "Engine/Drawing/Painter.h"
#include "Engine/Objects/Object.h"

namespace Engine {

RECORD_MEMBERS_OF(TextRenderer, Sorted, "TextRenderer", color, size, text, style, fontSize, shrinksTo, horizontal, vertical,
                  wraps)

void TextRenderer::Draw(Drawing::Painter& painter) {
    if (!text.empty() && color.a > 0) painter.Draw(LaidOut(Rect::Around({}, size)), Owner().WorldMatrix(), color);
}

}
