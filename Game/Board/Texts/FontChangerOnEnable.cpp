#include "Game/Board/Texts/FontChangerOnEnable.h"

namespace Game::Board {

RECORD_MEMBERS(FontChangerOnEnable, "FontChangerOnEnable", text, vertexColor, fontAsset)

void FontChangerOnEnable::OnEnable() {
    m_previousColor = std::exchange(text->color, vertexColor);
    m_previousFont = text->style;
    if (!fontAsset.empty()) text->SetStyle(fontAsset);
}

void FontChangerOnEnable::OnDisable() {
    if (!text) return;
    text->color = m_previousColor;
    text->SetStyle(m_previousFont);
}

}
