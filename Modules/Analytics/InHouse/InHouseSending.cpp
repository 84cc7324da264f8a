#include "Modules/Analytics/InHouse/InHouseSending.h"

#include <algorithm>

namespace Velmora::Analytics::InHouse {

namespace {

struct InHouseAnalyticsRequestData {
    std::string bundle_id;
    std::string platform;
    std::string event_time;
    std::string user_id;
    std::string appsflyer_id;
    std::string event_name;
    std::string event_value;
    std::string app_version;
    std::string event_uuid;
    RECORD(InHouseAnalyticsRequestData);
};
RECORD_MEMBERS(InHouseAnalyticsRequestData, "Velmora.Analytics.InHouse.InHouseAnalyticsRequestData", bundle_id, platform,
               event_time, user_id, appsflyer_id, event_name, event_value, app_version, event_uuid)

struct InHouseAnalyticsRequest : Http::AuthorizedRequest {
    std::vector<InHouseAnalyticsRequestData> events;
    RECORD(InHouseAnalyticsRequest);
};
RECORD_MEMBERS_OF(InHouseAnalyticsRequest, Http::AuthorizedRequest, "Velmora.Analytics.InHouse.InHouseAnalyticsRequest",
                  events)

}

Http::AuthorizedHttpRequestData InHouseAnalyticsRequestBuilder::BuildEvent(const std::vector<EventInfo>& events) const {
    const std::string userId = m_user.Account() ? std::to_string(m_user.Account()->userId) : std::string();
    InHouseAnalyticsRequest request;
    for (const EventInfo& event : events) {
        request.events.push_back({.bundle_id = m_device.applicationId,
                                  .platform = m_device.platform,
                                  .event_time = event.time,
                                  .user_id = event.userId.empty() ? userId : event.userId,
                                  .appsflyer_id = m_appsflyerId,
                                  .event_name = event.eventName,
                                  .event_value = event.eventData,
                                  .app_version = m_device.applicationVersion,
                                  .event_uuid = event.uuid});
    }
    return {.accessToken = m_user.AccessToken(),
            .route = "api/event/log",
            .content = std::move(request),
            .retryService = Http::NoRetry};
}

int32_t InHouseSendBackoffProvider::OnFailure() {
    const int32_t last = static_cast<int32_t>(m_delays.size()) - 1;
    const int32_t delay = last < 0 ? 0 : m_delays[static_cast<size_t>(std::min(m_failures, last))];
    m_next = m_clock.UtcNow() + std::chrono::milliseconds(delay);
    ++m_failures;
    return delay;
}

}
