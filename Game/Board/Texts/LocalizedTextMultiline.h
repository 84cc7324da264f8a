#pragma once

#include "Engine/Objects/Object.h"
#include "Engine/Scene/TextRenderer.h"
#include "Engine/Text/Texts.h"

namespace Game::Board {

// A text whose lines stand in different places, each in a text of its own below this object, from the first to the last. It
// follows the language.
class LocalizedTextMultiline : public Engine::Component {
public:
    explicit LocalizedTextMultiline(Engine::Texts& texts) : m_texts(texts) {}

    std::string stringReference;  // the key of the text

    // Lines that have no text are left out, and texts without a line stay as they are.
    void Show(std::string_view translated);

    RECORD(LocalizedTextMultiline);

protected:
    void OnAwake() override;

private:
    Engine::Texts& m_texts;
    Engine::Subscription m_languageChanged;
};

}
