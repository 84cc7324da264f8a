#include "Modules/Privacy/ConsentCleanerService.h"

#include "Modules/Logging/ILogger.h"

namespace Velmora::Privacy {

static constexpr const char* PendingDeletionKey = "gdpr_pending_user";
// Stored instead of an account id if no player is signed in. The next account that signs in is then deleted.
static constexpr int32_t NextAccount = -1;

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
    // Stored before the request, because the application may end before the answer arrives. `NextAccount` does not
    // replace an account id that is already stored.
    if (m_user.Account() || !m_preferences.Has(PendingDeletionKey)) {
        m_preferences.SetInt(PendingDeletionKey, m_user.Account() ? m_user.Account()->userId : NextAccount);
        m_preferences.Save();
    }
    if (!m_user.IsAuthorized()) {
        logger.Error("[ConsentCleaner] User is not authorized");
        co_return GdprStatus::Canceled;
    }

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

Engine::Task<bool> ConsentCleanerService::RepeatPendingDeletion() {
    co_return IsDeletionPending(m_preferences, m_user) && co_await CleanGdprData() != GdprStatus::Canceled;
}

// A deletion that one account has requested does not apply to other accounts on this device.
bool ConsentCleanerService::IsDeletionPending(const Engine::Files::Preferences& preferences, const User::UserService& user) {
    const int32_t pending = preferences.GetInt(PendingDeletionKey);
    return pending == NextAccount || (pending != 0 && user.Account() && pending == user.Account()->userId);
}

}
