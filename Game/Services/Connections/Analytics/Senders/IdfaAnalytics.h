#pragma once

#include <string>
#include <vector>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Records/Record.h"

namespace Game::Services::Analytics::inline Senders {

// What happened in the question whether the player may be followed across applications, in the order in which it did. Whoever
// asks it keeps it under `IdfaEventsKey`, because nobody can be told yet.
struct IdfaEventData {
    std::string Name;    // "show", or "action" for an answer
    std::string Action;  // the answer
    RECORD(IdfaEventData);
};
struct IdfaEventsStack {
    std::vector<IdfaEventData> Events;
    RECORD(IdfaEventsStack);
};

// Tells it once the game has started.
class IdfaAnalytics : Engine::ServiceUser {
public:
    static constexpr const char* IdfaEventsKey = "idfa_events_key";

    using ServiceUser::ServiceUser;
    void SendKeptEvents();
};

}
