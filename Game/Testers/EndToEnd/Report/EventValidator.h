#pragma once

#include "Game/Testers/EndToEnd/Report/Issues.h"
#include "Game/Testers/EndToEnd/TestFolder.h"

namespace Game::Testers::EndToEnd::Report {

// A recorded event that the game should send again, and the result of its comparison with the events that were sent.
struct EventContainer {
    const AnalyticsEntry* analyticsEntry;
    bool isValid = false;      // a sent event matches it
    bool isIgnored = false;    // an ignore list excludes the event, or some of its parameters
    bool isProcessed = false;  // a sent event with the same name was compared with it
};

// Compares `played`, an event that the game just sent, with the recorded events of the same name.
void Validate(TestGroupedIssues& group, const AnalyticsEntry& played, std::vector<EventContainer>& containers,
              const std::optional<IgnoringEvents>& ignoringEvents);

// Returns the recorded events that were not compared with any sent event, except for ignored ones.
std::vector<const AnalyticsEntry*> RetrieveMissingEvents(const std::vector<EventContainer>& containers);

}
