#include "Game/Board/Texts/LocalizedTextMultiline.h"

namespace Game::Board {

RECORD_MEMBERS(LocalizedTextMultiline, "LocalizedTextMultiline", stringReference)

void LocalizedTextMultiline::OnAwake() {
    const auto say = [this] {
        if (!stringReference.empty()) Show(m_texts.Get(stringReference));
    };
    m_languageChanged = m_texts.changed.Subscribe(say);
    say();
}

void LocalizedTextMultiline::Show(std::string_view translated) {
    for (Engine::TextRenderer* text : Owner().GetAll<Engine::TextRenderer>()) {
        const size_t end = translated.find('\n');
        text->SetText(std::string(translated.substr(0, end)));
        if (end == std::string_view::npos) return;
        translated.remove_prefix(end + 1);
    }
}

}
