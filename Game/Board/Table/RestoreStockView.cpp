#include "Game/Board/Table/RestoreStockView.h"

namespace Game::Board {

RECORD_MEMBERS(RestoreStockView, "RestoreStockView", restoreCardHandler, restoreDefaultLabel, restoreFreeLabel,
               restoreCostGroup, restoreCostText, restartBubbleView)

void RestoreStockView::AfterLoad() {
    m_tapped = restoreCardHandler->clicked.Subscribe([this] { restoreCardHandler->SetInteractable(false); });
}

void RestoreStockView::UpdateButtonDisplay(bool featureEnabled, bool isFree, int32_t cost) {
    restoreDefaultLabel->SetActive(!featureEnabled);
    restoreFreeLabel->SetActive(featureEnabled && isFree);
    restoreCostGroup->SetActive(featureEnabled && !isFree);
    restoreCostText->SetText("<sprite=0> " + std::to_string(cost));
    restoreCardHandler->ignoresStrayTaps = featureEnabled && !isFree;
}

void RestoreStockView::ShowInactive() {
    for (auto* label : {&restoreDefaultLabel, &restoreFreeLabel, &restoreCostGroup}) (*label)->SetActive(false);
    restoreCardHandler->SetInteractable(false);
}

}
