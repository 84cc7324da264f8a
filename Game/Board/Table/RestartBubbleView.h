#pragma once

#include <string>

#include "Engine/Interface/Button.h"
#include "Engine/Objects/Reference.h"
#include "Engine/Scene/TextRenderer.h"

namespace Game::Board {

// A speech bubble beside the stock that offers to restart the level. It appears when the only possible move is to
// restore the stock and the player cannot pay for it.
class RestartBubbleView : public Engine::Component {
public:
    void Show(std::string_view textKey);
    void Hide() { Owner().SetActive(false); }
    bool IsShown() const { return Owner().IsActive(); }

    Engine::Reference<Engine::Button> restartHandler;
    Engine::Reference<Engine::TextRenderer> descriptionText;
    RECORD(RestartBubbleView);
};

}
