#pragma once

#include "Game/Board/Table/RestartBubbleView.h"

namespace Game::Board {

// The card in the place of an empty stock: a tap on it asks for the waste to be turned over, once each time it is offered.
// It may have a price. Who runs the level hears of the tap, and has the stock restored when it is paid.
class RestoreStockView : public Engine::Component {
public:
    // What is written on it: a plain word, or that it is free this time, or its price.
    void UpdateButtonDisplay(bool featureEnabled, bool isFree, int32_t cost);
    // There is nothing to turn over.
    void ShowInactive();
    void UnlockClick() { restoreCardHandler->SetInteractable(true); }

    Engine::Reference<Engine::Button> restoreCardHandler;
    Engine::Reference<Engine::Object> restoreDefaultLabel;
    Engine::Reference<Engine::Object> restoreFreeLabel;
    Engine::Reference<Engine::Object> restoreCostGroup;
    Engine::Reference<Engine::TextRenderer> restoreCostText;
    Engine::Reference<RestartBubbleView> restartBubbleView;
    RECORD(RestoreStockView);

    void AfterLoad();

private:
    Engine::Subscription m_tapped;
};

}
