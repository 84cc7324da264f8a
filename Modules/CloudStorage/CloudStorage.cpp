#include "Modules/CloudStorage/CloudStorage.h"

#include <algorithm>

namespace Velmora::CloudStorage {

RECORD_MEMBERS(CloudStorageSettings, "Velmora.CloudStorage.CloudStorageSettings", defaultTimeoutSeconds)

static constexpr const char* Tag = "[CloudStorage]";

std::optional<CloudProcessResult> CloudStorage::Refuse(const Active& request, const std::string& endpoint) {
    if (!m_user.IsAuthorized()) {
        m_logger.Error("{0} {1} failed. User not authorized.", Tag, endpoint);
        return CloudProcessResult::SessionError;
    }
    if (!request.IsFirst()) {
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
    return m_builder.Build(
        {.accessToken = m_user.AccessToken(),
         .route = endpoint,
         .content = content,
         .timeoutSeconds = m_settings.defaultTimeoutSeconds,
         .retryService = Http::RetryAfter(std::vector(static_cast<size_t>(retry.maxRetryNumber), retry.retryIntervalMs))});
}

}
