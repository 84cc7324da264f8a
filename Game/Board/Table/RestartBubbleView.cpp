#include "Game/Board/Table/RestartBubbleView.h"

namespace Game::Board {

RECORD_MEMBERS(RestartBubbleView, "RestartBubbleView", restartHandler, descriptionText)

void RestartBubbleView::Show(std::string description) {
    descriptionText->SetText(std::move(description));
    Owner().SetActive(true);
}

}
