#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"

namespace Game::Services::InternetReachability {

using Engine::CancellationToken;
using Engine::Task;

OnlineActionHandler::OnlineActionHandler(const IInternetReachabilityProvider& internet, IServerReachabilityProvider& server,
                                         INoInternetPopupService& popup, Engine::Frame& frame,
                                         Velmora::Logging::ILogger& logger)
    : m_internet(internet), m_server(server), m_popup(popup), m_frame(frame), m_logger(logger),
      m_background(frame.Errors()) {}

bool OnlineActionHandler::TryRunOnlineAction(Action action, std::string placement, CancellationToken token) {
    if (m_internet.IsReachable()) return TryRun(action);
    ShowPopup(Missing::Internet, {std::move(action), std::move(placement), std::move(token)});
    return false;
}

Task<bool> OnlineActionHandler::TryRunOnlineAndServerActionAsync(Action action, std::string placement,
                                                                 CancellationToken token) {
    const bool isOnline = co_await IsOnlineAsync(action, std::move(placement), std::move(token));
    if (isOnline && action) action();
    co_return isOnline;
}

Task<bool> OnlineActionHandler::IsOnlineAsync(Action retry, std::string placement, CancellationToken token) {
    const bool hasNetwork = m_internet.IsReachable();
    if (hasNetwork && co_await m_server.IsServerReachable()) co_return true;
    ShowPopup(hasNetwork ? Missing::Server : Missing::Internet, {std::move(retry), std::move(placement), std::move(token)});
    co_return false;
}

Task<bool> OnlineActionHandler::TryRunOnlineActionWithRetryAsync(Action action, std::function<bool()> condition,
                                                                 std::string placement, CancellationToken token,
                                                                 double timeout, double pollInterval) {
    const double end = m_frame.Clock().Seconds() + timeout;
    try {
        while (m_frame.Clock().Seconds() < end) {
            token.ThrowIfCancelled();
            bool isFulfilled = false;
            try {
                isFulfilled = condition();
            } catch (const std::exception& error) {
                m_logger.Error("{0} condition threw: {1}", LogKey, error.what());
            }
            if (isFulfilled) co_return TryRun(action);
            co_await m_frame.Seconds(pollInterval, token);
        }
    } catch (const Engine::Cancelled&) {
        m_logger.Error("{0} cancelled", LogKey);
        co_return false;
    }
    ShowPopup(m_internet.IsReachable() ? Missing::Video : Missing::Internet,
              {std::move(action), std::move(placement), std::move(token), std::move(condition)});
    co_return false;
}

bool OnlineActionHandler::TryRun(const Action& action) {
    try {
        if (action) action();
        return true;
    } catch (const std::exception& error) {
        m_logger.Error("{0} Error during action handling - {1}", LogKey, error.what());
        return false;
    }
}

void OnlineActionHandler::ShowPopup(Missing missing, Attempt attempt) {
    NoInternetPopupPayload payload{.showAsServerUnavailable = missing == Missing::Server,
                                   .showAsNoVideo = missing == Missing::Video,
                                   .placement = attempt.placement};
    payload.onRetry = [this, missing, attempt = std::move(attempt)] { m_background.Run(Retry(missing, attempt)); };
    m_background.Run(m_popup.ShowAsync(std::move(payload)));
}

// Closes the popup first, because the action may open another one.
Task<> OnlineActionHandler::Retry(Missing missing, Attempt attempt) {
    co_await m_popup.CloseAsync();
    const bool isThere = missing == Missing::Server ? co_await m_server.IsServerReachable() : m_internet.IsReachable();
    if (attempt.token.IsCancelled()) co_return;
    if (!isThere) {
        co_await m_popup.ShowStillOfflineAsync(missing == Missing::Server ? "NoInternet/Server" : "NoInternet/Network");
        co_return;
    }
    const bool hasVideo = !attempt.condition || attempt.condition();
    if (attempt.action) attempt.action();
    if (!hasVideo) co_await m_popup.ShowStillOfflineAsync("NoInternet/NoVideo");
}

}
