/*
 * Declares the requests for ad floors and V4 reports, their results, and the service that turns
 * one into the other. A caller fills in a request and awaits the matching method; the service adds
 * the access token, the route and, for V4, the uuid and config hash. Check isSuccess of a result
 * first, since the other members keep their defaults on failure. SetAdFloorConfig has to come
 * before the V4 calls, because they copy the hash it stores.
 */
#pragma once

#include "Modules/Ads/AdsFloorLogicConfig.h"
#include "Modules/Ads/Floor/ApplovinFloorSettings.h"
#include "Modules/Ads/Floor/FloorRetries.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"

// The members of the requests have the names that the backend expects.
namespace Velmora::Ads::Floor {

struct DynamicFloorRequest : Http::AuthorizedRequest {
    std::string revenue;   // of the previous ad
    std::string adSource;  // of the previous ad
    std::string advertisementType;
    std::string requestType;
    // RequestFloor replaces 0 with 1, while RequestV3Floor sends the value as it is.
    int32_t impressionNumber = 0;
    int32_t impressionTry = 0;
    std::string adUnitId;
    RECORD(DynamicFloorRequest);
};

// Goes to the same `apiRoute` as DynamicFloorRequest, with the same single retry.
struct DynamicV3FloorRequest : DynamicFloorRequest {
    int32_t sessionCounter = 0;
    RECORD(DynamicV3FloorRequest);
};

// DynamicFloorApiService sets `uuid` and `config_hash` of all DynamicV4 requests.
struct DynamicV4AdFloorRequest : Http::AuthorizedRequest {
    std::string uuid;
    std::string ad_format;
    std::string device_model;
    std::string os;
    std::string att_consent;
    bool is_wifi = false;
    std::string battery_available;
    std::string memory_total;
    std::string locale_name;
    int32_t ad_display_id = 0;
    std::string config_hash;
    std::string session_id;
    int32_t impression_try = 0;
    int32_t time_from_session_start_sec = 0;
    RECORD(DynamicV4AdFloorRequest);
};

struct DynamicV4AdFloorSessionRequest : Http::AuthorizedRequest {
    std::string uuid;
    std::string device_model;
    std::string os;
    std::string att_consent;
    bool is_wifi = false;
    std::string battery_available;
    std::string memory_total;
    std::string locale_name;
    std::string config_hash;
    std::string session_id;
    RECORD(DynamicV4AdFloorSessionRequest);
};

struct DynamicV4AdFloorAdLoadedRequest : Http::AuthorizedRequest {
    std::string uuid;
    // Left to the caller, like `session_id`: the service does not fill it in.
    std::string ad_request_id;
    int32_t ad_display_id = 0;
    std::string ad_format;
    std::string ad_source;
    std::string ad_unit_name;
    std::string creative_identifier;
    std::string latency;
    std::string af_revenue;
    std::string config_hash;
    std::string session_id;
    RECORD(DynamicV4AdFloorAdLoadedRequest);
};

struct DynamicV4AdFloorAdImpressionRequest : Http::AuthorizedRequest {
    std::string uuid;
    std::string ad_request_id;
    int32_t ad_display_id = 0;
    std::string ad_format;
    std::string placement;
    std::string ad_source;
    std::string ad_unit_name;
    std::string creative_identifier;
    std::string latency;
    std::string af_revenue;
    std::string config_hash;
    std::string session_id;
    RECORD(DynamicV4AdFloorAdImpressionRequest);
};

// Filled by position in the .cpp, so the order of the members matters: adFloor and requestId are
// both strings, and swapping them would still compile but exchange their values.
struct DynamicFloorData {
    bool isSuccess = false;
    std::string adFloor;
    std::string requestId;
};

// Filled with nested braces, so this type and its base must stay aggregates, without constructors
// of their own.
struct DynamicV3FloorData : DynamicFloorData {
    bool useFallback = false;  // load without a floor price, from the fallback ad unit
};

struct DynamicV4GenericResponseData {
    bool isSuccess = false;
    std::string uuid;
};

// Never throws: if all attempts fail, `isSuccess` of the result is false.
class DynamicFloorApiService {
public:
    // The service keeps references to all its arguments, so they must outlive it and its running
    // tasks.
    DynamicFloorApiService(const ApplovinFloorSettings& settings, Http::AuthorizedHttpRequestService& requests,
                           const Http::AuthorizedRequestBuilder& builder, const User::UserService& user,
                           Engine::Frame& frame, Logging::ILogger& logger)
        : m_settings(settings), m_requests(requests), m_builder(builder), m_user(user), m_frame(frame), m_logger(logger) {}
    virtual ~DynamicFloorApiService() = default;

    // A V4 request copies the hash before its first attempt, so a config set during its retries
    // affects later requests, not that one.
    void SetAdFloorConfig(const AdsFloorLogicConfig& config) { m_configHash = config.configHash; }

    virtual Engine::Task<DynamicFloorData> RequestFloor(DynamicFloorRequest request);
    virtual Engine::Task<DynamicV3FloorData> RequestV3Floor(DynamicV3FloorRequest request);

    // The V4 methods keep a reference to `delays`, which must live until the task ends. Its policy
    // sets the number of attempts; with an infinite one the task goes on as long as attempts fail.
    // Requests that share a DelayService also share its count, so one uses up the delays of the
    // other.
    virtual Engine::Task<DynamicFloorData> RequestV4Floor(DynamicV4AdFloorRequest request, DelayService& delays);
    virtual Engine::Task<DynamicV4GenericResponseData> SendAdFloorV4SessionRequest(DynamicV4AdFloorSessionRequest request,
                                                                                   DelayService& delays);
    virtual Engine::Task<DynamicV4GenericResponseData> SendAdFloorV4AdLoadedRequest(DynamicV4AdFloorAdLoadedRequest request,
                                                                                    DelayService& delays);
    virtual Engine::Task<DynamicV4GenericResponseData> SendAdFloorV4AdImpressionRequest(
        DynamicV4AdFloorAdImpressionRequest request, DelayService& delays);

private:
    // These templates are defined in the .cpp, so code elsewhere cannot instantiate them. Report
    // calls SendV4, and both SendV4 and SendWithRetry call Send.
    template <class Response, class Request>
    Engine::Task<std::optional<Response>> Send(const std::string& route, Request request, DelayService& delays);
    template <class Response, class Request>
    Engine::Task<std::optional<Response>> SendWithRetry(Request request);
    template <class Response, class Request>
    Engine::Task<std::optional<Response>> SendV4(const std::string& route, Request request, DelayService& delays);
    template <class Request>
    Engine::Task<DynamicV4GenericResponseData> Report(const std::string& route, Request request, DelayService& delays);

    const ApplovinFloorSettings& m_settings;
    Http::AuthorizedHttpRequestService& m_requests;
    const Http::AuthorizedRequestBuilder& m_builder;
    const User::UserService& m_user;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;
    // Empty until SetAdFloorConfig is called, and V4 requests sent before that carry it empty.
    std::string m_configHash;
};

}
