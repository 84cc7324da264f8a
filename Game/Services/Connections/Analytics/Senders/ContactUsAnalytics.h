#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::Services::Analytics::inline Senders {

// Tells that the player has written to us.
class ContactUsAnalytics : AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;
    void SendAnalytics(const std::string& mailId);
};

}
