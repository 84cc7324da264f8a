#pragma once

#include "Engine/Events/Signal.h"
#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::Services::Analytics::inline Senders {

// Reports the levels that LevelCounterService counts. Starts when it is constructed.
class LevelCountAnalytics : AnalyticsSender {
public:
    explicit LevelCountAnalytics(Engine::Container& services);

private:
    Engine::Subscription m_started;
    Engine::Subscription m_finished;
};

}
