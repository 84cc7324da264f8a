#pragma once

#include "Game/Testers/EndToEnd/Report/Issues.h"
#include "Game/Testers/EndToEnd/TestFolder.h"

namespace Game::Testers::EndToEnd::Report {

// An event that was recorded after the present step, and what has become of it.
struct EventContainer {
    const AnalyticsEntry* analyticsEntry;
    bool isValid = false;      // it has come again, as it was
    bool isIgnored = false;    // it need not be as it was
    bool isProcessed = false;  // one of its name has come
};

// Compares an event of now with those that were recorded. What is different goes into `group`.
void Validate(TestGroupedIssues& group, const AnalyticsEntry& played, std::vector<EventContainer>& containers,
              const std::optional<IgnoringEvents>& ignoringEvents);

// Those of which nothing has come again.
std::vector<const AnalyticsEntry*> RetrieveMissingEvents(const std::vector<EventContainer>& containers);

}
