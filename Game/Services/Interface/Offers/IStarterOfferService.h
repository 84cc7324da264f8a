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

class IStarterOfferService {
public:
    virtual ~IStarterOfferService() = default;
    // Starts the offer if it is due, and returns whether its popup can open now. After a tap on the offer's button
    // (`isWidget`), the popup can open whenever the offer is active. Otherwise it can open once for each new offer, and
    // again after a restart of the game.
    virtual Engine::Task<bool> CanShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup starts to close.
    virtual Engine::Task<> TryShowStarterOfferPopupAsync(std::string placement) = 0;
    virtual StarterOfferAnalyticsContext GetAnalyticsContext() const { return {}; }
};

}
