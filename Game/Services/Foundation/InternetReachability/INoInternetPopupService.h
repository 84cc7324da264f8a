#pragma once

#include <functional>
#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::InternetReachability {

struct NoInternetPopupPayload {
    std::function<void()> onRetry;
    std::function<void()> onClose;         // without it the player cannot close the popup
    bool showAsServerUnavailable = false;  // there is a network, but the game's server does not answer
    bool showAsNoVideo = false;            // there is a network, but no advertisement to watch
    std::string placement;                 // where the player was, for the statistics
    std::string sortingLayerName;
    int32_t sortingOrder = 0;
};

// The window that tells the player that something cannot be done without a connection.
class INoInternetPopupService {
public:
    virtual ~INoInternetPopupService() = default;

    // These end when the window stands, and when it is gone. There is only one: to open it twice is an error.
    virtual Engine::Task<> ShowAsync(NoInternetPopupPayload payload) = 0;
    virtual Engine::Task<> CloseAsync() = 0;

    // For somebody who has tried again in vain: the same words in a bubble that goes by itself, so that nobody is kept from
    // playing on. `text` is their key.
    virtual Engine::Task<> TellInVainAsync(std::string text) = 0;
};

}
