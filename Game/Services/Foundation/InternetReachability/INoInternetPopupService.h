#pragma once

#include <functional>
#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::InternetReachability {

struct NoInternetPopupPayload {
    std::function<void()> onRetry;
    std::function<void()> onClose;  // if empty, the player cannot close the popup
    bool showAsServerUnavailable = false;
    bool showAsNoVideo = false;          // there is a network, but no ad could be loaded
    bool showAsDeletionPending = false;  // there is a network, but the player's old data is still being deleted
    std::string placement;               // where the popup was opened, for analytics
    std::string sortingLayerName;
    int32_t sortingOrder = 0;
};

class INoInternetPopupService {
public:
    virtual ~INoInternetPopupService() = default;

    // ShowAsync ends when the popup is open, and throws if it was already open. CloseAsync ends when the popup is
    // closed, and throws if it was already closed.
    virtual Engine::Task<> ShowAsync(NoInternetPopupPayload payload) = 0;
    virtual Engine::Task<> CloseAsync() = 0;

    // Shows a short message that disappears by itself. Used when the player has pressed "retry" and the connection or
    // the ad is still missing. `text` is the key of the message.
    virtual Engine::Task<> ShowStillOfflineAsync(std::string text) = 0;
};

}
