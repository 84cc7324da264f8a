#pragma once

#include "Engine/Objects/Object.h"
#include "Engine/Scene/TextRenderer.h"
#include "Engine/Text/Texts.h"

namespace Game::Board {

// A translated text whose lines are in different places. Each TextRenderer in this object and its children shows one
// line, in order.
class LocalizedTextMultiline : public Engine::Component {
public:
    explicit LocalizedTextMultiline(Engine::Texts& texts) : m_texts(texts) {}

    std::string stringReference;  // localization key

    // Lines without a TextRenderer are dropped. TextRenderers without a line keep their text.
    void Show(std::string_view translated);

    RECORD(LocalizedTextMultiline);

protected:
    void OnAwake() override;

private:
    Engine::Texts& m_texts;
    Engine::Subscription m_languageChanged;
};

}
