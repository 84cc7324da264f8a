#pragma once

#include <string>
#include <vector>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Records/Record.h"

namespace Game::Services::Analytics::inline Senders {

// Events of the system dialog that asks for permission to track the player across applications. The dialog appears
// before analytics is ready, so its events must first be saved under `IdfaEventsKey`, in their order. No code saves
// them yet.
struct IdfaEventData {
    std::string Name;    // "show", or "action" when the player has answered
    std::string Action;  // the player's answer
    RECORD(IdfaEventData);
};
struct IdfaEventsStack {
    std::vector<IdfaEventData> Events;
    RECORD(IdfaEventsStack);
};

class IdfaAnalytics : Engine::ServiceUser {
public:
    static constexpr const char* IdfaEventsKey = "idfa_events_key";

    using ServiceUser::ServiceUser;
    void SendKeptEvents();
};

}
