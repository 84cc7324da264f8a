#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"

namespace Game::Services::Analytics::inline Senders {

// Tells those who bring players here, once for each of them, that a player has won the first level.
class UaAnalytics : AnalyticsSender, public Deletion::IDeletionDataListener {
public:
    static constexpr const char* FinishLevelOneSentKey = "ua_finish_level_1_sent";

    using AnalyticsSender::AnalyticsSender;

    void TrySendFinishLevelOne();
    // For players who have won it long ago.
    void SuppressFinishLevelOne();
    void ResetFinishLevelOne();

    Engine::Task<> DeleteDataAsync() override;
};

}
