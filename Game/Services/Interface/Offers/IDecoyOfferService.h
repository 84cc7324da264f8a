#pragma once

#include <cstdint>
#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::Offers {

struct DecoyOfferAnalyticsContext {
    std::string configId;
    int32_t showTimesCount = 0;
    int32_t timerLeftSeconds = 0;
    bool notPaidOnly = false;
};

// Several packs side by side, one of which is clearly the best deal.
class IDecoyOfferService {
public:
    virtual ~IDecoyOfferService() = default;
    // Starts the offer if it is due, and returns whether its popup can open now. Does not open it. After a tap on the
    // offer's button (`isWidget`), the popup can open whenever the offer is active. Otherwise it can open once for each
    // new offer, and again after a restart of the game.
    virtual Engine::Task<bool> TryShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup starts to close.
    virtual Engine::Task<> TryShowDecoyOfferPopupAsync(std::string placement) = 0;
    virtual DecoyOfferAnalyticsContext GetAnalyticsContext() const { return {}; }
};

}
