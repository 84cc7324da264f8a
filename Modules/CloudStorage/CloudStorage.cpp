#include "Modules/CloudStorage/CloudStorage.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Events/DisposableAction.h"

namespace Velmora::CloudStorage {

RECORD_MEMBERS(CloudStorageSettings, "Velmora.CloudStorage.CloudStorageSettings", defaultTimeoutSeconds)

static constexpr const char* Tag = "[CloudStorage]";

namespace {

struct AccountChanged : std::runtime_error {
    AccountChanged() : runtime_error("another player has signed in") {}
};

}

Engine::Task<CloudStorageResult<std::string>> CloudStorage::Send(Operation operation, std::string endpoint,
                                                                 Http::AuthorizedHttpRequestData::Content content,
                                                                 CloudRetryConfig retry, Engine::CancellationToken token) {
    const std::pair request(operation, endpoint);
    if (const auto refused = FindRefusal(request)) co_return {*refused, std::nullopt};
    m_active->insert(request);
    const Engine::DisposableAction done([active = m_active, request] { active->erase(request); });
    // The request may have to wait for a new access token, or be sent again with one. If another player has signed in
    // by then, the request is given up, because it would read or write that player's records.
    const auto player = [this] { return m_user.Account() ? m_user.Account()->userId : 0; };
    const int32_t sender = player();
    try {
        auto response = co_await m_http.Request(
            [&] {
                if (player() != sender) throw AccountChanged();
                return Build(endpoint, content, retry);
            },
            std::move(token));
        if (!response.IsSuccess()) co_return {FailureOf(response), std::nullopt, response.responseCode != 0};
        co_return {CloudProcessResult::Success, std::move(response.response), true};
    } catch (const Engine::Cancelled&) {
        m_logger.Debug("{0} {1} cancelled during processing.", Tag, operation == Operation::Load ? "Load" : "Save");
    } catch (const AccountChanged&) {
        co_return {CloudProcessResult::SessionError, std::nullopt};
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} {1} failed with exception.", Tag, NameOf(operation));
        co_return {CloudProcessResult::Error, std::nullopt};
    }
    co_return {CloudProcessResult::Cancelled, std::nullopt};
}

std::optional<CloudProcessResult> CloudStorage::FindRefusal(const std::pair<Operation, std::string>& request) const {
    const auto& [operation, endpoint] = request;
    if (!m_user.IsAuthorized()) {
        m_logger.Error("{0} {1} failed. User not authorized.", Tag, NameOf(operation));
        return CloudProcessResult::SessionError;
    }
    if (operation == Operation::Save && endpoint.empty()) {
        m_logger.Error("{0} Endpoint is null or empty. Cannot save.", Tag);
        return CloudProcessResult::Error;
    }
    if (m_active->contains(request)) {
        m_logger.Error("{0} Duplicated request to {1}.", Tag, endpoint);
        return CloudProcessResult::MultipleRequests;
    }
    return std::nullopt;
}

CloudProcessResult CloudStorage::FailureOf(const Http::HttpResult& result) {
    using namespace Http::ServerErrorCode;
    static constexpr std::string_view SessionErrors[] = {MultiplyAccountException, ApiJwtException, ApiSecurityException,
                                                         ApiSigException};
    if (result.errorType == Http::ErrorType::RequestCanceled) return CloudProcessResult::Cancelled;
    const bool isSessionError = std::ranges::find(SessionErrors, result.errorCode) != std::end(SessionErrors);
    return isSessionError ? CloudProcessResult::SessionError : CloudProcessResult::HttpError;
}

Http::HttpRequest CloudStorage::Build(const std::string& endpoint, const Http::AuthorizedHttpRequestData::Content& content,
                                      CloudRetryConfig retry) const {
    return m_builder.Build({.accessToken = m_user.AccessToken(),
                            .route = endpoint,
                            .content = content,
                            .timeoutSeconds = m_settings.defaultTimeoutSeconds,
                            .retryService = [retry](int32_t retryNum) -> std::optional<int32_t> {
                                if (retryNum >= retry.maxRetryNumber) return std::nullopt;
                                return retry.retryIntervalMs;
                            }});
}

}
