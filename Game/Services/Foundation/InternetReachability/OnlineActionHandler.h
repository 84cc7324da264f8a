#pragma once

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetPopupService.h"
#include "Game/Services/Foundation/InternetReachability/IServerReachabilityProvider.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::InternetReachability {

// Runs actions that need a connection, such as ads and purchases. Without a connection, it opens a popup with a "retry"
// button. The button runs the action if the connection is back. The `Try...` functions return true if the action ran
// without the popup.
//
// The popup can stay open for a long time. If the action must not run after its owner is gone, pass a token that the
// owner cancels.
class OnlineActionHandler {
public:
    using Action = std::function<void()>;

    // Values for TryRunOnlineActionWithRetryAsync, in seconds.
    static constexpr double DelayBeforeNoInternet = 7;
    static constexpr double PollingInterval = 0.5;  // `pollInterval` for actions that wait for an ad
    static constexpr double DefaultPollInterval = 0.3;

    OnlineActionHandler(const IInternetReachabilityProvider& internet, IServerReachabilityProvider& server,
                        INoInternetPopupService& popup, Engine::Frame& frame, Velmora::Logging::ILogger& logger);

    bool TryRunOnlineAction(Action action, std::string placement, Engine::CancellationToken token = {});

    Engine::Task<bool> TryRunOnlineAndServerActionAsync(Action action, std::string placement,
                                                        Engine::CancellationToken token = {});
    // Returns whether the network and the game's server are reachable, without running an action. If not, opens the
    // popup. `retry` runs if the player presses "retry" and the connection is back.
    Engine::Task<bool> IsOnlineAsync(Action retry, std::string placement, Engine::CancellationToken token = {});

    // Checks `condition` every `pollInterval` seconds and runs the action when it holds. The condition is usually that
    // an ad has been loaded. After `timeout` seconds, the popup tells the player whether the connection or only the ad
    // is missing. Its "retry" button runs the action if there is a network, even if the ad is still missing.
    Engine::Task<bool> TryRunOnlineActionWithRetryAsync(Action action, std::function<bool()> condition,
                                                        std::string placement, Engine::CancellationToken token = {},
                                                        double timeout = DelayBeforeNoInternet,
                                                        double pollInterval = DefaultPollInterval);

private:
    static constexpr const char* LogKey = "OnlineActionHandler";

    enum class Missing { Internet, Server, Video };

    struct Attempt {
        Action action;
        std::string placement;
        Engine::CancellationToken token;
        std::function<bool()> condition;  // may be empty
    };

    void ShowPopup(Missing missing, Attempt attempt);
    Engine::Task<> Retry(Missing missing, Attempt attempt);
    bool TryRun(const Action& action);

    const IInternetReachabilityProvider& m_internet;
    IServerReachabilityProvider& m_server;
    INoInternetPopupService& m_popup;
    Engine::Frame& m_frame;
    Velmora::Logging::ILogger& m_logger;
    Engine::TaskScope m_background;
};

}
