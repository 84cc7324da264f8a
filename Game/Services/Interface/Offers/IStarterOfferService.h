#pragma once

#include <cstdint>
#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::Offers {

struct StarterOfferAnalyticsContext {
    std::string type;
    int32_t iteration = 0;
    int32_t timerLeftSeconds = 0;
    bool notPaidOnly = false;
    std::string contentId;
    int32_t offerShowIteration = -1;
};

// The pack that a player is offered once, early on.
class IStarterOfferService {
public:
    virtual ~IStarterOfferService() = default;
    // Begins the offer if its time has come. By itself it shows once; for its button as often as the player likes.
    virtual Engine::Task<bool> CanShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup has gone.
    virtual Engine::Task<> TryShowStarterOfferPopupAsync(std::string placement) = 0;
    virtual StarterOfferAnalyticsContext GetAnalyticsContext() const { return {}; }
};

}
