/*
 * Asks the backend for ad floors and sends it the V4 session, loaded and impression reports,
 * repeating failed attempts. The requests all end in Send, which loops until an attempt succeeds
 * or the DelayService allows no more. Dynamic and DynamicV3 requests get there through
 * SendWithRetry, which creates its own delays, and V4 requests through SendV4, which stamps them
 * and uses the caller's delays. The public methods turn a missing answer into a result whose
 * isSuccess is false.
 */
#include "Modules/Ads/Floor/DynamicFloorApiService.h"

#include "Engine/Crypto/Hash.h"

namespace Velmora::Ads::Floor {

using Engine::Task;
using Http::AuthorizedRequest;

RECORD_MEMBERS_OF(DynamicFloorRequest, AuthorizedRequest, "Velmora.Ads.Floor.DynamicFloorRequest", revenue, adSource,
                  advertisementType, requestType, impressionNumber, impressionTry, adUnitId)
RECORD_MEMBERS_OF(DynamicV3FloorRequest, DynamicFloorRequest, "Velmora.Ads.Floor.DynamicV3FloorRequest", sessionCounter)
RECORD_MEMBERS_OF(DynamicV4AdFloorRequest, AuthorizedRequest, "Velmora.Ads.Floor.DynamicV4AdFloorRequest", uuid, ad_format,
                  device_model, os, att_consent, is_wifi, battery_available, memory_total, locale_name, ad_display_id,
                  config_hash, session_id, impression_try, time_from_session_start_sec)
RECORD_MEMBERS_OF(DynamicV4AdFloorSessionRequest, AuthorizedRequest, "Velmora.Ads.Floor.DynamicV4AdFloorSessionRequest",
                  uuid, device_model, os, att_consent, is_wifi, battery_available, memory_total, locale_name, config_hash,
                  session_id)
RECORD_MEMBERS_OF(DynamicV4AdFloorAdLoadedRequest, AuthorizedRequest, "Velmora.Ads.Floor.DynamicV4AdFloorAdLoadedRequest",
                  uuid, ad_request_id, ad_display_id, ad_format, ad_source, ad_unit_name, creative_identifier, latency,
                  af_revenue, config_hash, session_id)
RECORD_MEMBERS_OF(DynamicV4AdFloorAdImpressionRequest, AuthorizedRequest,
                  "Velmora.Ads.Floor.DynamicV4AdFloorAdImpressionRequest", uuid, ad_request_id, ad_display_id, ad_format,
                  placement, ad_source, ad_unit_name, creative_identifier, latency, af_revenue, config_hash, session_id)

namespace {

struct DynamicFloorResponse {
    std::string adFloor;
    std::string requestId;
    RECORD(DynamicFloorResponse);
};
RECORD_MEMBERS(DynamicFloorResponse, "Velmora.Ads.Floor.DynamicFloorResponse", adFloor, requestId)

struct DynamicV3FloorResponse {
    std::string adFloor;
    std::string requestId;
    bool useFallback = false;
    RECORD(DynamicV3FloorResponse);
};
RECORD_MEMBERS(DynamicV3FloorResponse, "Velmora.Ads.Floor.DynamicV3FloorResponse", adFloor, requestId, useFallback)

struct DynamicV4FloorResponse {
    std::string adFloor;
    std::string adRequestId;
    RECORD(DynamicV4FloorResponse);
};
RECORD_MEMBERS(DynamicV4FloorResponse, "Velmora.Ads.Floor.DynamicV4FloorResponse", adFloor, adRequestId)

struct DynamicV4AdFloorGenericResponse {
    std::string uuid;
    RECORD(DynamicV4AdFloorGenericResponse);
};
RECORD_MEMBERS(DynamicV4AdFloorGenericResponse, "Velmora.Ads.Floor.DynamicV4AdFloorGenericResponse", uuid)

}

// Returns nullopt when `delays` ends the retries. `route` and `delays` are references that are
// used again after a wait, so they must live until the task ends. `delays` is not reset here: if
// an earlier request has used one delay, this one continues with the next.
template <class Response, class Request>
Task<std::optional<Response>> DynamicFloorApiService::Send(const std::string& route, Request request, DelayService& delays) {
    while (true) {
        // An exception or a cancelled wait for an access token ends only this attempt, not the retries.
        auto attempt = m_requests.Request<Response>([this, &route, &request] {
            // The request is built inside the attempt, so a retry uses the access token that is
            // current by then. NoRetry leaves the repeating to this loop, as a second layer of
            // retries would multiply the attempts.
            return m_builder.Build({.accessToken = m_user.AccessToken(),
                                    .route = route,
                                    .content = Http::AuthorizedHttpRequestData::Content(request),
                                    .retryService = Http::NoRetry});
        });
        // Any status but Succeeded skips Take and goes straight to the delay, without the warning
        // below.
        if (co_await attempt.Settled() == Engine::TaskStatus::Succeeded) {
            auto answer = attempt.Take();
            // A successful answer without a body still counts as success and gives a Response with
            // default values, so callers can see isSuccess true with empty strings.
            if (answer.IsSuccess()) co_return answer.response ? std::move(*answer.response) : Response();
            m_logger.Warning("[DynamicFloorApiService] {0} has failed: {1}", route, answer.errorType);
        }
        if (!co_await delays.Wait()) co_return std::nullopt;
    }
}

// Makes two attempts at most: after the first failure the list gives 3 seconds for delay number 0,
// and after the second it has no entry for number 1, which ends the loop.
template <class Response, class Request>
Task<std::optional<Response>> DynamicFloorApiService::SendWithRetry(Request request) {
    constexpr int32_t DelayBetweenRequest = 3;
    DelayService delays(m_frame, FiniteListDelayPolicy({DelayBetweenRequest}));
    // This must await the task and not just return it, because `delays` lives in this coroutine
    // and Send holds a reference to it.
    co_return co_await Send<Response>(m_settings.apiRoute, std::move(request), delays);
}

// The stamp is set once, before the loop in Send, so all attempts of one request carry the same
// uuid and config hash. Values that the caller put there are overwritten. This can return the task
// of Send directly, as `request` is moved into it and no local is needed afterwards.
template <class Response, class Request>
Task<std::optional<Response>> DynamicFloorApiService::SendV4(const std::string& route, Request request,
                                                             DelayService& delays) {
    const auto now = m_frame.Clock().UtcNow().time_since_epoch();
    request.uuid = Engine::Crypto::NewTimeOrderedGuid(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
    request.config_hash = m_configHash;
    return Send<Response>(route, std::move(request), delays);
}

// The uuid in the result comes from the backend's answer, not from the request.
template <class Request>
Task<DynamicV4GenericResponseData> DynamicFloorApiService::Report(const std::string& route, Request request,
                                                                  DelayService& delays) {
    const auto answer = co_await SendV4<DynamicV4AdFloorGenericResponse>(route, std::move(request), delays);
    if (!answer) co_return DynamicV4GenericResponseData{};
    co_return DynamicV4GenericResponseData{true, answer->uuid};
}

Task<DynamicFloorData> DynamicFloorApiService::RequestFloor(DynamicFloorRequest request) {
    // 0 is the member's default, so a request that leaves the number unset is sent with 1, while a
    // number such as 5 goes out unchanged.
    if (request.impressionNumber == 0) request.impressionNumber = 1;
    const auto answer = co_await SendWithRetry<DynamicFloorResponse>(std::move(request));
    if (!answer) co_return DynamicFloorData{};
    co_return DynamicFloorData{true, answer->adFloor, answer->requestId};
}

Task<DynamicV3FloorData> DynamicFloorApiService::RequestV3Floor(DynamicV3FloorRequest request) {
    const auto answer = co_await SendWithRetry<DynamicV3FloorResponse>(std::move(request));
    if (!answer) co_return DynamicV3FloorData{};
    // The inner braces fill the DynamicFloorData base, the last value fills `useFallback`.
    co_return DynamicV3FloorData{{true, answer->adFloor, answer->requestId}, answer->useFallback};
}

Task<DynamicFloorData> DynamicFloorApiService::RequestV4Floor(DynamicV4AdFloorRequest request, DelayService& delays) {
    const auto answer = co_await SendV4<DynamicV4FloorResponse>(
        m_settings.dynamicV4FloorApiSettings.dynamicAdFloorV4FloorRoute, std::move(request), delays);
    if (!answer) co_return DynamicFloorData{};
    // The adRequestId of V4 is returned as requestId, so callers can handle Dynamic and DynamicV4
    // floors with the same type.
    co_return DynamicFloorData{true, answer->adFloor, answer->adRequestId};
}

Task<DynamicV4GenericResponseData> DynamicFloorApiService::SendAdFloorV4SessionRequest(
    DynamicV4AdFloorSessionRequest request, DelayService& delays) {
    // The route is a member of `m_settings`, so the reference that Report keeps stays valid as
    // long as the settings live.
    return Report(m_settings.dynamicV4FloorApiSettings.dynamicAdFloorV4SessionRoute, std::move(request), delays);
}

Task<DynamicV4GenericResponseData> DynamicFloorApiService::SendAdFloorV4AdLoadedRequest(
    DynamicV4AdFloorAdLoadedRequest request, DelayService& delays) {
    return Report(m_settings.dynamicV4FloorApiSettings.dynamicAdFloorV4AdLoadedRoute, std::move(request), delays);
}

Task<DynamicV4GenericResponseData> DynamicFloorApiService::SendAdFloorV4AdImpressionRequest(
    DynamicV4AdFloorAdImpressionRequest request, DelayService& delays) {
    return Report(m_settings.dynamicV4FloorApiSettings.dynamicAdFloorV4AdImpressionRoute, std::move(request), delays);
}

}
