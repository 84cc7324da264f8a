#pragma once

#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::Offers {

// The offer for the birthday of the game. Each year is an edition.
class IBirthdayOfferService {
public:
    virtual ~IBirthdayOfferService() = default;

    // It was on offer when somebody last asked for its popup.
    virtual bool IsOfferActive() const = 0;
    // Whether the configuration wants it.
    virtual bool IsEnabled() const = 0;
    // Begins the offer if its time has come. By itself each edition shows once; for its button as often as the player likes.
    virtual Engine::Task<bool> TryShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup has gone.
    virtual Engine::Task<> TryShowBirthdayOfferPopupAsync(std::string placement, bool isWidget) = 0;
    // The current edition does not show by itself any more.
    virtual void MarkPopupShown() = 0;
    // Begins the countdown for those who show it.
    virtual void StartTimer() = 0;
};

}
