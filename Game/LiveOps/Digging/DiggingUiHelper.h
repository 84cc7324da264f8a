#pragma once

#include "Game/LiveOps/FeaturePopupController.h"

namespace Game::LiveOps::Digging {

class DiggingUiHelper : public FeaturePopupController {
public:
    explicit DiggingUiHelper(Engine::Container& services) : FeaturePopupController(services, "Digging") {}

    // Ends when the player leaves the screen, or at once if the event cannot be entered.
    Task<> ShowDiggingScreen(std::string placement, std::function<void()> onOpened = {});
    // Offers spades for money, but only once until the game is restarted. Returns whether the player has bought them.
    Task<bool> TryShowTokenOfferPopup(std::string placement);

private:
    bool m_hasOffered = false;
};

}
