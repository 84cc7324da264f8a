#pragma once

#include <string>
#include <vector>

#include "Engine/Frame/Clock.h"
#include "Engine/Records/Record.h"
#include "Modules/Analytics/EventParams.h"

namespace Velmora::Analytics::InHouse {

struct InHouseAnalyticsSettings {
    int32_t eventSystemUpdatePeriod = 50;  // milliseconds
    // So many events are kept in memory before they go to the disk.
    int32_t maxEventsBufferSize = 50;
    int32_t nonAuthorizedMaxEventsBufferSize = 5;  // until the player is signed in
    int32_t eventCacheSendSize = 30;               // in one request
    int32_t maxBatchSizeBytes = 1'048'576;         // of a file
    int32_t maxBatchCount = 5;                     // files; after that, the oldest goes
    std::string relativeBatchPath = "event_stream";
    bool forceBackgroundSend = false;                               // also when the player has just left
    std::vector<int32_t> retryDelaysMs{2000, 6000, 10000, 120000};  // after each failure in a row
    RECORD(InHouseAnalyticsSettings);
};

// An event as it is kept on the disk, a line for each.
struct EventInfo {
    std::string eventName;
    std::string eventData;  // JSON, all values of which are texts
    std::string time;
    std::string uuid;
    std::string userId;  // empty if nobody was signed in
    RECORD(EventInfo);
};

// An event that nobody has put into words yet.
struct PoolEventInfo {
    EventParams event;
    Engine::UtcTime time;
    std::string uuid;
    int32_t userId = 0;

    // With an id of its own.
    static PoolEventInfo Take(const EventParams& event, Engine::UtcTime now);
    EventInfo ToEventInfo() const;
};

}
