#pragma once

#include "Game/LiveOps/FeaturePopupController.h"

namespace Game::LiveOps::Digging {

// Opens the windows of the event.
class DiggingUiHelper : public FeaturePopupController {
public:
    explicit DiggingUiHelper(Engine::Container& services) : FeaturePopupController(services, "Digging") {}

    // Ends when the player has left it, at once if there is nothing to dig.
    Task<> ShowDiggingScreen(std::string placement);
    // Offers spades to somebody who has none left, once until the game is started again. Says whether they were bought.
    Task<bool> TryShowTokenOfferPopup(std::string placement);

private:
    bool m_hasOffered = false;
};

}
