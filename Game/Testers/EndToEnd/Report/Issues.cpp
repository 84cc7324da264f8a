/*
 * Turns differences between a played and a recorded analytics event, and failed interface steps,
 * into readable reports. Each generator gets the data of one problem and returns a headline with a
 * description; it keeps no state and does not decide whether there is a problem, so the caller
 * picks the generator and the severity. The caller can store the result with
 * TestGroupedIssues::AddIssue, and ToString() later joins the stored issues into one text. Colour
 * is added in that last step, while the generators themselves add just bold tags.
 */
#include "Game/Testers/EndToEnd/Report/Issues.h"

namespace Game::Testers::EndToEnd::Report {

// Wraps the text in a rich text tag: "red" and "Error Count: 2" give "<color=red>Error Count:
// 2</color>". The text is not escaped, so tags inside it stay active.
static std::string Colored(const char* color, const std::string& text) {
    return std::string("<color=") + color + ">" + text + "</color>";
}

// The colour follows the severity, and a type that is neither Error nor Warning falls through to
// white. Each of the three parts gets its own pair of tags, but a description of several lines
// stays within one pair.
std::string ValidationIssue::ToString() const {
    const char* color = type == IssueType::Error ? "red" : type == IssueType::Warning ? "yellow" : "white";
    return "\n" + Colored(color, "Type: " + std::string(Engine::NameOf(type))) + "\n" +
           Colored(color, "Headline: " + summaryResult.headlineText) + "\n" +
           Colored(color, "Description: " + summaryResult.descriptionText) + "\n";
}

// Puts the name and the totals before the single issues. An issue of type Unknown is printed in
// the list although neither total includes it.
std::string TestGroupedIssues::ToString() const {
    std::string text = "<b>" + Colored("white", "Summary for event name: '" + m_name + "'") + "</b>\n\n";
    // A count of zero converts to false, so the line is left out instead of showing "Error Count:
    // 0".
    if (const auto errors = GetTotalErrorsCount()) text += Colored("red", "Error Count: " + std::to_string(errors)) + "\n";
    if (const auto warnings = GetTotalWarningsCount()) {
        text += Colored("yellow", "Warning Count: " + std::to_string(warnings)) + "\n";
    }
    for (const ValidationIssue& issue : m_issues) text += issue.ToString() + "\n";
    return text;
}

namespace IssueSummaryGenerator {

namespace {

// Ends each line with a line break, the last one too, so more text can be appended directly. An
// empty string in the list gives a blank line.
std::string Lines(std::initializer_list<std::string> lines) {
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    return text;
}

// The "#" goes inside the tag: "coins" becomes "<b>#coins</b>".
std::string Bold(const std::string& text) { return "<b>#" + text + "</b>"; }

// Writes one "[name] = [value]" line for each parameter, without a line break at the end. `part`
// is a pointer to the member to print, so the same loop can list the values (the default) or the
// names of their types.
std::string List(const AnalyticsEntry& event, std::string AnalyticsParam::* part = &AnalyticsParam::text) {
    std::string text;
    // An event without parameters gives an empty text. value_or() returns a copy, which the loop
    // keeps alive until it ends.
    for (const auto& [name, value] : event.parameters.value_or(AnalyticsParams())) {
        text += (text.empty() ? "" : "\n") + std::string("[") + name + "] = [" + value.*part + "]";
    }
    return text;
}

std::string TypeOf(const AnalyticsEntry& event) { return Velmora::Analytics::ToFriendlyString(event.analyticsType); }

// Puts the separator before each name but the first: "coins" and "gems" give "coins, gems", and an
// empty list gives an empty text.
std::string Join(const std::vector<std::string>& names) {
    std::string text;
    for (const std::string& name : names) text += (text.empty() ? "" : ", ") + name;
    return text;
}

// The shared layout of the comparing generators. The actual result comes before the expected one;
// as both are plain strings, the compiler does not notice if a caller swaps them.
std::string Compare(const std::string& what, const std::string& actual, const std::string& expected) {
    return Lines({what, "", "Actual result:", actual, "", "Expected result:", expected});
}

}

IssueSummaryResult GenerateNotAwaitedEvent(const AnalyticsEntry& played) {
    return {"Not Expected Event", Lines({"New event name: " + Bold(played.eventName),
                                         "New event type: " + Bold(TypeOf(played)), "Parameters:", List(played)})};
}

IssueSummaryResult GenerateMissingEvent(const AnalyticsEntry& recorded) {
    std::string text = Lines({"Missing event name: " + Bold(recorded.eventName), "Parameters:"});
    // Name and value go on separate lines here, unlike in List(). An event without parameters ends
    // after the "Parameters:" line.
    for (const auto& [name, value] : recorded.parameters.value_or(AnalyticsParams())) text += Lines({name, value.text});
    return {"Missing Event", text};
}

// Takes the expected type before the actual one, the reverse of Compare(), so the two change
// places in the call below.
IssueSummaryResult GenerateEventTypeIsNoEqual(const std::string& event, const std::string& expected,
                                              const std::string& actual) {
    return {"Event Types are not equal",
            Compare("Event type " + Bold(expected) + " in event " + Bold(event), "Event: " + event + "\nType: " + actual,
                    "Event: " + event + "\nType: " + expected)};
}

// For a recorded event without parameters while the played one has some. The type of the played
// event is shown on both sides, so the sides differ just in their parameters.
IssueSummaryResult GenerateExpectedEventParametersMissing(const AnalyticsEntry& played) {
    const std::string type = "Type: " + TypeOf(played) + "\nParameters:\n";
    return {"Expected event parameters missing",
            Compare("Recorded event " + Bold(played.eventName) + " had no parameters", type + List(played), type + "None")};
}

// The mirror case: the played event has no parameters, so "None" is the actual result and the
// recorded list the expected one.
IssueSummaryResult GenerateActualEventParametersMissing(const AnalyticsEntry& played, const AnalyticsEntry& recorded) {
    const std::string type = "Type: " + TypeOf(played) + "\nParameters:\n";
    return {"Actual event parameters missing", Compare("Playback event " + Bold(played.eventName) + " had no parameters",
                                                       type + "None", type + List(recorded))};
}

// The names are joined before they are made bold, so several share one mark: "<b>#coins,
// gems</b>". Both parameter lists are printed in full, not just the named ones.
IssueSummaryResult GenerateMoreEventParametersAsExpected(const std::vector<std::string>& names, const AnalyticsEntry& played,
                                                         const AnalyticsEntry& recorded) {
    return {"Event has more parameters, as expected",
            Compare("Missing parameters " + Bold(Join(names)) + " in event " + Bold(played.eventName),
                    "Parameters:\n" + List(played), "Parameters:\n" + List(recorded))};
}

IssueSummaryResult GenerateLessEventParametersAsExpected(const std::vector<std::string>& names, const AnalyticsEntry& played,
                                                         const AnalyticsEntry& recorded) {
    return {"Event has less parameters, as expected",
            Compare("Extra parameters " + Bold(Join(names)) + " in event " + Bold(played.eventName),
                    "Parameters:\n" + List(played), "Parameters:\n" + List(recorded))};
}

// Lists the type names instead of the values, since two parameters of different types can have the
// same text.
IssueSummaryResult GenerateEventParametersTypeAreNotEqual(const std::string& parameter, const AnalyticsEntry& played,
                                                          const AnalyticsEntry& recorded) {
    return {"Event parameter types are not equal",
            Compare("Mismatch parameter type " + Bold(parameter) + " in event " + Bold(played.eventName),
                    List(played, &AnalyticsParam::runtimeTypeName), List(recorded, &AnalyticsParam::runtimeTypeName))};
}

// `recorded` must have parameters and one of them must be called `parameter`, because its value is
// looked up for the first line of the description. That line shows the recorded value; the played
// one appears in the list below it.
IssueSummaryResult GenerateEventParametersValuesAreNotEqual(const std::string& parameter, const AnalyticsEntry& played,
                                                            const AnalyticsEntry& recorded) {
    return {"Event parameter values are not equal",
            Compare("Mismatch parameter value " + Bold(Find(*recorded.parameters, parameter)->text) + " in " +
                        Bold(parameter) + " of event " + Bold(played.eventName),
                    List(played), List(recorded))};
}

IssueSummaryResult GenerateExceptionDuringUserClick(const RecordingEntry& step, const ComponentsContainer& components,
                                                    const std::string& error) {
    // The element can be unknown to the container, which gives null. The report then says
    // "Unknown" for its info and path but still has the ID and the error.
    const auto element = components.TryGetContainer(step.elementUniqueId);
    return {
        "Runtime exception",
        Lines({"Exception occurred during " + Bold(std::string(Engine::NameOf(step.actionType))),
               "Element ID: #" + step.elementUniqueId, "Element Info: #" + (element ? element->GetElementInfo() : "Unknown"),
               "Element Path: #" + (element ? element->GetUIPath() : "Unknown"), "Exception stack trace", error})};
}

// The payload line is appended after Lines(), so a step without a payload leaves no blank line
// behind.
IssueSummaryResult GenerateImpossibleUserClick(const RecordingEntry& step, const ComponentsContainer& components) {
    return {"UI click failure", Lines({"Failure occured during user interaction", "Click was not possible",
                                       "UI element info: #" + components.GetElementInfo(step.elementUniqueId),
                                       "UI element path: #" + components.GetUIPath(step.elementUniqueId)}) +
                                    (step.payload ? "Payload info: #" + *step.payload + "\n" : "")};
}

IssueSummaryResult GenerateMissingSceneObjectSummary(const RecordingEntry& step, const ComponentsContainer& components) {
    return {"Element validation failed", Lines({"Event validation failed for element with:", "ID: " + Bold(step.id),
                                                "Element Info: " + Bold(components.GetElementInfo(step.elementUniqueId))}) +
                                             (step.payload ? "Payload info: #" + *step.payload + "\n" : "")};
}

}

}
