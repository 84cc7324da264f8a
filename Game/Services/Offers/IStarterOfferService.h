#pragma once

#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::Offers {

// The pack that a player is offered once, early on.
class IStarterOfferService {
public:
    virtual ~IStarterOfferService() = default;
    // Begins the offer if its time has come. By itself it shows once; for its button as often as the player likes.
    virtual Engine::Task<bool> CanShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup has gone.
    virtual Engine::Task<> TryShowStarterOfferPopupAsync(std::string placement) = 0;
};

}
