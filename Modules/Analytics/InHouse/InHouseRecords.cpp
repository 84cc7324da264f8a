#include "Modules/Analytics/InHouse/InHouseRecords.h"

#include "Engine/Crypto/Hash.h"
#include "Engine/Json/JsonWriter.h"
#include "Modules/Utils/TimeText.h"

namespace Velmora::Analytics::InHouse {

RECORD_MEMBERS(InHouseAnalyticsSettings, "Velmora.Analytics.InHouse.InHouseAnalyticsSettings", eventSystemUpdatePeriod,
               maxEventsBufferSize, nonAuthorizedMaxEventsBufferSize, eventCacheSendSize, maxBatchSizeBytes, maxBatchCount,
               relativeBatchPath, forceBackgroundSend, retryDelaysMs)
RECORD_MEMBERS(EventInfo, "Velmora.Analytics.InHouse.EventInfo", eventName, eventData, time, uuid, userId)

PoolEventInfo PoolEventInfo::Take(const EventParams& event, Engine::UtcTime now) {
    const auto milliseconds = std::chrono::floor<std::chrono::milliseconds>(now.time_since_epoch()).count();
    PoolEventInfo taken{
        .event = EventParams(event.eventName), .time = now, .uuid = Engine::Crypto::NewTimeOrderedGuid(milliseconds)};
    // Leaves room for the two parameters that are added to every event.
    taken.event.params.reserve(event.params.size() + 2);
    taken.event.params.insert(taken.event.params.end(), event.params.begin(), event.params.end());
    return taken;
}

EventInfo PoolEventInfo::ToEventInfo() const {
    Engine::JsonWriter data;
    data.StartObject();
    for (const auto& [key, value] : event.params) {
        data.Name(key);
        data.Text(value.ToPlainText());
    }
    data.EndObject();
    return {.eventName = event.eventName,
            .eventData = data.Take(),
            .time = Utils::WriteTime(time, "%Y-%m-%dT%H:%M:%S.") + Utils::WriteFraction(time, 6),
            .uuid = uuid,
            .userId = userId == 0 ? std::string() : std::to_string(userId)};
}

}
