#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::Services::Analytics::inline Senders {

// Tells that the game has been opened, and by whom.
class GamePlayLoginAnalytics : AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;
    void SendAppOpenEvent() { Send(EventParams("app_open")); }
    void SendAppLoginEvent();
};

}
