#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::Services::Analytics::inline Senders {

class GamePlayLoginAnalytics : AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;
    void SendAppOpenEvent() { Send(EventParams("app_open")); }
    void SendAppLoginEvent();
};

}
