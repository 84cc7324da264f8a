#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"

namespace Game::Services::Analytics::inline Senders {

// Reports the player's first win. The event is used for user acquisition (UA).
class UaAnalytics : AnalyticsSender, public Deletion::IDeletionDataListener {
public:
    static constexpr const char* FinishLevelOneSentKey = "ua_finish_level_1_sent";

    using AnalyticsSender::AnalyticsSender;

    // Does nothing if the event was already sent.
    void TrySendFinishLevelOne();
    // Marks the event as sent. For players who won the first level before the game had this event.
    void SuppressFinishLevelOne();
    void ResetFinishLevelOne();

    Engine::Task<> DeleteDataAsync() override;
};

}
