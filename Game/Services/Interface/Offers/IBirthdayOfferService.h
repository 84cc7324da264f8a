#pragma once

#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::Offers {

// The offer for the birthday of the game.
class IBirthdayOfferService {
public:
    virtual ~IBirthdayOfferService() = default;

    // Whether the offer was active at the last check by TryShowPopupAsync.
    virtual bool IsOfferActive() const = 0;
    // Whether the configuration has switched the offer on.
    virtual bool IsEnabled() const = 0;
    // Checks whether the offer is active, and returns whether its popup can open now. Does not open it. After a tap on
    // the offer's button (`isWidget`), the popup can open whenever the offer is active. Otherwise it can open once
    // after each start of the offer.
    virtual Engine::Task<bool> TryShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup starts to close.
    virtual Engine::Task<> TryShowBirthdayOfferPopupAsync(std::string placement, bool isWidget) = 0;
    // Prevents the popup from opening by itself again until the offer starts the next time.
    virtual void MarkPopupShown() = 0;
    virtual void StartTimer() = 0;
};

}
