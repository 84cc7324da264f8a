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

// The offer for new players.
class IStarterOfferService {
public:
    virtual ~IStarterOfferService() = default;
    // Starts the offer if it is due, and returns whether its popup can be shown. The popup opens by itself once per
    // start of the game, and once more when a new offer begins. While the offer is active, the popup also opens when
    // the player taps the button (`isWidget`).
    virtual Engine::Task<bool> CanShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup starts to close.
    virtual Engine::Task<> TryShowStarterOfferPopupAsync(std::string placement) = 0;
    virtual StarterOfferAnalyticsContext GetAnalyticsContext() const { return {}; }
};

}
