#pragma once

#include "Engine/Objects/Reference.h"
#include "Engine/Scene/TextRenderer.h"

namespace Game::Board {

// Changes the style and colour of a text while this component's object is active.
class FontChangerOnEnable : public Engine::Component {
public:
    Engine::Reference<Engine::TextRenderer> text;
    Engine::Color vertexColor;
    std::string fontAsset;  // a text style; empty: only the colour changes

    RECORD(FontChangerOnEnable);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Engine::Color m_previousColor;
    std::string m_previousFont;
};

}
