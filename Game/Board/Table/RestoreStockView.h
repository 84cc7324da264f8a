#pragma once

#include "Game/Board/Table/RestartBubbleView.h"

namespace Game::Board {

// A button that takes the place of an empty stock. The player taps it to turn the waste over. After a tap, it ignores
// further taps until UnlockClick is called.
class RestoreStockView : public Engine::Component {
public:
    // Sets the label: the default text if turning the waste over never costs anything (`featureEnabled` is false),
    // otherwise "free" or the price.
    void UpdateButtonDisplay(bool featureEnabled, bool isFree, int32_t cost);
    // For an empty waste, which cannot be turned over.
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
