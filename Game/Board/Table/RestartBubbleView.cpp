#include "Game/Board/Table/RestartBubbleView.h"

namespace Game::Board {

RECORD_MEMBERS(RestartBubbleView, "RestartBubbleView", restartHandler, descriptionText)

void RestartBubbleView::Show(std::string_view textKey) {
    descriptionText->SetTextByKey(textKey);
    Owner().SetActive(true);
}

}
