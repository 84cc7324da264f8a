#pragma once

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetPopupService.h"
#include "Game/Services/Foundation/InternetReachability/IServerReachabilityProvider.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::InternetReachability {

// Does what needs a connection: advertisements, purchases. Without one the player is told so in a window with a button that
// tries again, and the action runs then, if it can; if not, a bubble says so. Each call says whether its action has run by itself.
//
// The window can stand for long. An action that must not run without its owner gets a token that ends with the owner.
class OnlineActionHandler {
public:
    using Action = std::function<void()>;

    // How long one waits for an advertisement, and how often one looks for it.
    static constexpr double DelayBeforeNoInternet = 7;
    static constexpr double PollingInterval = 0.5;
    static constexpr double DefaultPollInterval = 0.3;

    OnlineActionHandler(const IInternetReachabilityProvider& internet, IServerReachabilityProvider& server,
                        INoInternetPopupService& popup, Engine::Frame& frame, Velmora::Logging::ILogger& logger);

    // Needs a network.
    bool TryRunOnlineAction(Action action, std::string placement, Engine::CancellationToken token = {});

    // Needs the game's server as well.
    Engine::Task<bool> TryRunOnlineAndServerActionAsync(Action action, std::string placement,
                                                        Engine::CancellationToken token = {});
    // The same for those who go on by themselves if both are there: `retry` runs only when the player tries again.
    Engine::Task<bool> IsOnlineAsync(Action retry, std::string placement, Engine::CancellationToken token = {});

    // Waits until `condition` holds, which is that an advertisement has been loaded, and asks for it every `pollInterval`
    // seconds. After `timeout` seconds in vain the player hears what is missing: the connection, or only a video. The token
    // also ends the wait.
    Engine::Task<bool> TryRunOnlineActionWithRetryAsync(Action action, std::function<bool()> condition,
                                                        std::string placement, Engine::CancellationToken token = {},
                                                        double timeout = DelayBeforeNoInternet,
                                                        double pollInterval = DefaultPollInterval);

private:
    enum class Missing { Internet, Server, Video };

    struct Attempt {
        Action action;
        std::string placement;
        Engine::CancellationToken token;
        std::function<bool()> condition;  // if it needs more than a connection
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
