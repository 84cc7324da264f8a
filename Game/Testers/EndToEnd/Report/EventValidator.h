#pragma once

#include "Game/Testers/EndToEnd/Report/Issues.h"
#include "Game/Testers/EndToEnd/TestFolder.h"

namespace Game::Testers::EndToEnd::Report {

// An event that was recorded after the current step, and the result of its comparison.
struct EventContainer {
    const AnalyticsEntry* analyticsEntry;
    bool isValid = false;      // an event without differences was sent
    bool isIgnored = false;    // an ignore list excludes the event, or some of its parameters
    bool isProcessed = false;  // an event with the same name was sent
};

// Compares an event that was just sent with the recorded ones. Adds the differences to `group`.
void Validate(TestGroupedIssues& group, const AnalyticsEntry& played, std::vector<EventContainer>& containers,
              const std::optional<IgnoringEvents>& ignoringEvents);

// Returns the recorded events for which no event of the same name was sent. Ignored events are left out.
std::vector<const AnalyticsEntry*> RetrieveMissingEvents(const std::vector<EventContainer>& containers);

}
