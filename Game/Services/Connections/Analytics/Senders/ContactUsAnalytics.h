#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::Services::Analytics::inline Senders {

// Reports that the player's mail application has opened with a message to the support team.
class ContactUsAnalytics : AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;
    void SendAnalytics(const std::string& mailId);
};

}
