#include "Game/Board/Table/RestartBubbleView.h"

namespace Game::Board {

RECORD_MEMBERS(RestartBubbleView, "RestartBubbleView", restartHandler, descriptionText)

void RestartBubbleView::Show(std::string_view textKey) {
    descriptionText->Say(textKey);
    Owner().SetActive(true);
}

}
