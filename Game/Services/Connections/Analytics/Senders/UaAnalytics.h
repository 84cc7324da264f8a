#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"

namespace Game::Services::Analytics::inline Senders {

// Reports once per player that the first level was won. The event is used for user acquisition (UA).
class UaAnalytics : AnalyticsSender, public Deletion::IDeletionDataListener {
public:
    static constexpr const char* FinishLevelOneSentKey = "ua_finish_level_1_sent";

    using AnalyticsSender::AnalyticsSender;

    void TrySendFinishLevelOne();
    // Prevents the event for players who have won the level before this event existed.
    void SuppressFinishLevelOne();
    void ResetFinishLevelOne();

    Engine::Task<> DeleteDataAsync() override;
};

}
