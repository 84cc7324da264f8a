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

// Packs that lie side by side, so that one of them looks best.
class IDecoyOfferService {
public:
    virtual ~IDecoyOfferService() = default;
    // Begins the offer if its time has come. By itself it shows once; for its button as often as the player likes.
    virtual Engine::Task<bool> TryShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup has gone.
    virtual Engine::Task<> TryShowDecoyOfferPopupAsync(std::string placement) = 0;
    virtual DecoyOfferAnalyticsContext GetAnalyticsContext() const { return {}; }
};

}
