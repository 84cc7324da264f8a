#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/Signal.h"

namespace Game::Services::Analytics::inline Senders {

// Reports each download of a level file or of the assets of a feature. Starts when it is constructed.
class DownloadAnalytics : Engine::ServiceUser {
public:
    explicit DownloadAnalytics(Engine::Container& services);

private:
    Engine::Subscription m_levels;
    Engine::Subscription m_features;
};

}
