#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/Signal.h"

namespace Game::Services::Analytics::inline Senders {

// Tells of every level file and every feature that is downloaded, from its making on.
class DownloadAnalytics : Engine::ServiceUser {
public:
    explicit DownloadAnalytics(Engine::Container& services);

private:
    Engine::Subscription m_levels;
    Engine::Subscription m_features;
};

}
