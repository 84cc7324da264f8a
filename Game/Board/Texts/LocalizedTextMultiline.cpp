#include "Game/Board/Texts/LocalizedTextMultiline.h"

namespace Game::Board {

RECORD_MEMBERS(LocalizedTextMultiline, "LocalizedTextMultiline", stringReference)

void LocalizedTextMultiline::Show(std::string_view translated) {
    for (Engine::TextRenderer* text : Owner().GetAll<Engine::TextRenderer>()) {
        const size_t end = translated.find('\n');
        text->SetText(std::string(translated.substr(0, end)));
        if (end == std::string_view::npos) return;
        translated.remove_prefix(end + 1);
    }
}

}
