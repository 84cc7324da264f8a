/*
 * Compares the events of a played test with the recorded ones and puts the differences into a
 * group of issues. Validate takes the path with an ignore list if the event has an entry there,
 * and the strict path otherwise. Both walk the containers in order, pass over those already valid
 * and mark the ones they compare. These marks carry over from one sent event to the next, so
 * RetrieveMissingEvents gives its final answer only after the last event has been validated.
 */
#include "Game/Testers/EndToEnd/Report/EventValidator.h"

namespace Game::Testers::EndToEnd::Report {

using namespace IssueSummaryGenerator;

// ValuesOf returns a reference, so events without parameters need an empty list that outlives the
// call.
static const AnalyticsParams Nothing;
static const AnalyticsParams& ValuesOf(const AnalyticsEntry& event) {
    return event.parameters ? *event.parameters : Nothing;
}

static void Warn(TestGroupedIssues& group, IssueType type, IssueSummaryResult summary) {
    group.AddIssue(type, std::move(summary));
    // The status of the step is separate from the type of the issue: callers also pass
    // IssueType::Error here, and the status set is still Warning.
    group.SetLogStatusType(EndToEndLogStatusType::Warning);
}

static void AddTypeIssue(TestGroupedIssues& group, const AnalyticsEntry& played, const AnalyticsEntry& recorded) {
    using Velmora::Analytics::ToFriendlyString;
    // The status is left to the callers, because the strict path sets Error and the path with an
    // ignore list sets Warning.
    group.AddIssue(IssueType::Error, GenerateEventTypeIsNoEqual(played.eventName, ToFriendlyString(recorded.analyticsType),
                                                                ToFriendlyString(played.analyticsType)));
}

// Returns the names in `parameters` that `other` lacks, in the order of `parameters`. With a in
// `other` and a, b in `parameters` the result is b; swapping the arguments gives the opposite
// difference.
static std::vector<std::string> NamesMissingIn(const AnalyticsParams& other, const AnalyticsParams& parameters) {
    std::vector<std::string> names;
    for (const auto& [name, value] : parameters) {
        if (!Find(other, name)) names.push_back(name);
    }
    return names;
}

static void ValidateEventParameters(TestGroupedIssues& group, const AnalyticsEntry& played, const AnalyticsEntry& recorded) {
    const AnalyticsParams& now = ValuesOf(played);
    // Absent parameters in the recording leave nothing to compare, so one warning covers whatever
    // was sent. A recorded empty list goes on to the comparison of names.
    if (!recorded.parameters) {
        if (!now.empty()) Warn(group, IssueType::Warning, GenerateExpectedEventParametersMissing(played));
        return;
    }
    if (const auto names = NamesMissingIn(now, *recorded.parameters); !names.empty()) {
        Warn(group, IssueType::Warning, GenerateMoreEventParametersAsExpected(names, played, recorded));
    }
    if (const auto names = NamesMissingIn(*recorded.parameters, now); !names.empty()) {
        Warn(group, IssueType::Warning, GenerateLessEventParametersAsExpected(names, played, recorded));
    }
    for (const auto& [name, then] : *recorded.parameters) {
        const AnalyticsParam* value = Find(now, name);
        // Missing parameters were already reported by name above.
        if (!value) continue;
        if (value->runtimeTypeName != then.runtimeTypeName) {
            Warn(group, IssueType::Error, GenerateEventParametersTypeAreNotEqual(name, played, recorded));
        }
        // Checked even if the types differ, so one parameter can give two issues: a recorded Int32
        // of 5 against a sent Int64 of 6 gives an error for the type and a warning for the value.
        if (value->text != then.text) {
            Warn(group, IssueType::Warning, GenerateEventParametersValuesAreNotEqual(name, played, recorded));
        }
    }
}

static void ValidateEvent(TestGroupedIssues& group, const AnalyticsEntry& played, std::vector<EventContainer>& containers) {
    bool isKnown = false;
    for (EventContainer& candidate : containers) {
        const AnalyticsEntry& recorded = *candidate.analyticsEntry;
        // A valid container is used up. If an event was recorded twice and the first two sent ones
        // matched, a third finds no candidate and is reported as not awaited.
        if (candidate.isValid || recorded.eventName != played.eventName) continue;
        // Set even if the comparison then fails, so that an event that differs is not also
        // reported as not awaited or missing.
        isKnown = candidate.isProcessed = true;
        if (recorded.analyticsType == played.analyticsType) {
            ValidateEventParameters(group, played, recorded);
            candidate.isValid = group.IsEventSuccessful();
            if (candidate.isValid) return;
        } else {
            AddTypeIssue(group, played, recorded);
            group.SetLogStatusType(EndToEndLogStatusType::Error);
        }
    }
    if (!isKnown) Warn(group, IssueType::Warning, GenerateNotAwaitedEvent(played));
}

// Compares the names and types of the parameters, but not their values.
static void ValidateParametersFromBlacklist(TestGroupedIssues& group, const AnalyticsEntry& played,
                                            const AnalyticsEntry& recorded, const std::vector<std::string>& ignored) {
    const AnalyticsParams& now = ValuesOf(played);
    const AnalyticsParams& then = ValuesOf(recorded);
    std::vector<std::string> names;
    for (const auto& [name, value] : now) names.push_back(name);
    // Adds the names found only in the recording. With a, b sent and b, c recorded the list is a,
    // b, c, so b is not checked twice.
    for (std::string& name : NamesMissingIn(now, then)) names.push_back(std::move(name));

    for (const std::string& name : names) {
        const AnalyticsParam* value = Find(now, name);
        const AnalyticsParam* before = Find(then, name);
        // Tested first, so an ignored parameter raises no issue even if it is absent on one side.
        if (std::ranges::find(ignored, name) != ignored.end()) {
            group.ignoredParameters.push_back(name);
        } else if (!value) {
            Warn(group, IssueType::Error, GenerateActualEventParametersMissing(played, recorded));
        } else if (!before) {
            Warn(group, IssueType::Warning, GenerateExpectedEventParametersMissing(played));
        } else if (value->runtimeTypeName != before->runtimeTypeName) {
            Warn(group, IssueType::Error,
                 GenerateEventTypeIsNoEqual(played.eventName, before->runtimeTypeName, value->runtimeTypeName));
        }
    }
}

static void ValidateParametersWithIgnoreList(TestGroupedIssues& group, const AnalyticsEntry& played,
                                             std::vector<EventContainer>& containers, const IgnoringEventData& entry) {
    for (EventContainer& candidate : containers) {
        const AnalyticsEntry& recorded = *candidate.analyticsEntry;
        if (candidate.isValid || recorded.eventName != played.eventName) continue;
        candidate.isProcessed = true;
        if (!entry.isIgnoreAnalyticsType && recorded.analyticsType != played.analyticsType) {
            AddTypeIssue(group, played, recorded);
            group.SetLogStatusType(EndToEndLogStatusType::Warning);
            // A different analytics type moves on to the next candidate with the same name,
            // whereas a comparison of parameters ends the search whatever its result.
            continue;
        }
        // An entry without parameter names excludes all parameters, so the name, and the type
        // unless that is ignored too, are enough for a match.
        if (entry.parameters.empty()) {
            candidate.isValid = candidate.isIgnored = true;
        } else {
            ValidateParametersFromBlacklist(group, played, recorded, entry.parameters);
            candidate.isValid = group.IsEventSuccessful();
            candidate.isIgnored = !group.ignoredParameters.empty();
        }
        return;
    }
    // Reached when no candidate got past the type check. Issues in the group then already explain
    // the failure, and only an empty group needs this warning.
    if (group.Issues().empty()) Warn(group, IssueType::Warning, GenerateNotAwaitedEvent(played));
}

void Validate(TestGroupedIssues& group, const AnalyticsEntry& played, std::vector<EventContainer>& containers,
              const std::optional<IgnoringEvents>& ignoringEvents) {
    if (const auto* entry = ignoringEvents ? ignoringEvents->Find(played.eventName) : nullptr) {
        ValidateParametersWithIgnoreList(group, played, containers, *entry);
    } else {
        ValidateEvent(group, played, containers);
    }
}

std::vector<const AnalyticsEntry*> RetrieveMissingEvents(const std::vector<EventContainer>& containers) {
    std::vector<const AnalyticsEntry*> missing;
    for (const EventContainer& event : containers) {
        // Containers that were compared and found different are left out, since their issues were
        // reported at that time. The pointers returned are those in the containers, so the
        // recorded events must outlive the result.
        if (!event.isValid && !event.isIgnored && !event.isProcessed) missing.push_back(event.analyticsEntry);
    }
    return missing;
}

}
