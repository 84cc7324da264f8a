#include "Modules/Privacy/ConsentCleanerService.h"

#include "Modules/Logging/ILogger.h"

namespace Velmora::Privacy {

namespace {

struct GdprRequest : Http::AuthorizedRequest {
    std::string type = "delete";
    RECORD(GdprRequest);
};
RECORD_MEMBERS_OF(GdprRequest, Http::AuthorizedRequest, "Velmora.Privacy.GdprRequest", type)

struct GdprResponse {
    GdprStatus gdprStatus = GdprStatus::Pending;
    RECORD(GdprResponse);
};
RECORD_MEMBERS(GdprResponse, "Velmora.Privacy.GdprResponse", gdprStatus)

}

Engine::Task<GdprStatus> ConsentCleanerService::CleanGdprData() {
    auto& logger = Get<Logging::IGlobalLogger>();
    if (!m_user.IsAuthorized()) {
        logger.Error("[ConsentCleaner] User is not authorized");
        co_return GdprStatus::Canceled;
    }
    // The game may end before there is an answer.
    m_preferences.SetInt(PendingDeletionKey, m_user.Account() ? m_user.Account()->userId : 0);
    m_preferences.Save();

    const auto& builder = Get<Http::AuthorizedRequestBuilder>();
    const auto answer = co_await Get<Http::AuthorizedHttpRequestService>().Request<GdprResponse>([&] {
        return builder.Build({.accessToken = m_user.AccessToken(), .route = "api/gdpr/create", .content = GdprRequest()});
    });
    if (!answer.IsSuccess()) {
        logger.Error("[ConsentCleaner] The deletion has to be repeated: {0} {1}", answer.errorType, answer.errorMessage);
        co_return GdprStatus::Canceled;
    }
    m_preferences.Delete(PendingDeletionKey);
    m_preferences.Save();
    co_return answer.response ? answer.response->gdprStatus : GdprStatus::Pending;
}

// Somebody else who plays here now keeps their data.
Engine::Task<bool> ConsentCleanerService::RepeatPendingDeletion() {
    const int32_t pending = m_preferences.GetInt(PendingDeletionKey);
    if (pending == 0 || !m_user.Account() || m_user.Account()->userId != pending) co_return false;
    co_return co_await CleanGdprData() != GdprStatus::Canceled;
}

}
