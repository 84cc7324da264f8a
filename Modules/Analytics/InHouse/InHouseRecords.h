#pragma once

#include <string>
#include <vector>

#include "Engine/Frame/Clock.h"
#include "Engine/Records/Record.h"
#include "Modules/Analytics/EventParams.h"

namespace Velmora::Analytics::InHouse {

struct InHouseAnalyticsSettings {
    int32_t eventSystemUpdatePeriod = 50;  // milliseconds
    // Number of events in memory at which they are written to the disk.
    int32_t maxEventsBufferSize = 50;
    int32_t nonAuthorizedMaxEventsBufferSize = 5;
    int32_t eventCacheSendSize = 30;        // events in one request
    int32_t maxBatchSizeBytes = 1'048'576;  // of one file
    int32_t maxBatchCount = 5;              // number of files; the oldest is deleted if there are more
    std::string relativeBatchPath = "event_stream";
    bool forceBackgroundSend = false;                               // one more request when the player leaves the game
    std::vector<int32_t> retryDelaysMs{2000, 6000, 10000, 120000};  // one per failure in a row; the last one repeats
    RECORD(InHouseAnalyticsSettings);
};

// An event that is ready to be sent. On the disk, it is one line of JSON.
struct EventInfo {
    std::string eventName;
    std::string eventData;  // JSON object whose values are all strings
    std::string time;
    std::string uuid;
    std::string userId;
    RECORD(EventInfo);
};

// An event that has not been converted to text yet.
struct PoolEventInfo {
    EventParams event;
    Engine::UtcTime time;
    std::string uuid;
    int32_t userId = 0;

    static PoolEventInfo Take(const EventParams& event, Engine::UtcTime now);
    EventInfo ToEventInfo() const;
};

}
