/*
 * Holds the problems that are found while a test is played, grouped by event. A generator from
 * IssueSummaryGenerator makes the text of a problem, AddIssue() stores it with its severity, and
 * the totals are counted from the stored list when they are asked for. The log status is separate
 * state: adding an issue does not change it, so the caller sets it with SetLogStatusType().
 */
#pragma once

#include "Game/Testers/EndToEnd/ComponentsContainer.h"
#include "Game/Testers/EndToEnd/Recording.h"

namespace Game::Testers::EndToEnd::Report {

// The numbers are set explicitly, so new types can be added without shifting them. The colours and
// totals compare for equality and do not use the numeric order.
enum class IssueType : int32_t { Unknown = 2, Warning = 4, Error = 8 };
ENUM_NAMES(IssueType, Unknown, Warning, Error)

enum class EndToEndLogStatusType : int32_t { Normal, Success, Warning, Error };
ENUM_NAMES(EndToEndLogStatusType, Normal, Success, Warning, Error)

struct IssueSummaryResult {
    std::string headlineText;
    std::string descriptionText;
};

// An issue keeps finished text, not the events it was made from, so it stays valid after they are
// gone.
struct ValidationIssue {
    IssueSummaryResult summaryResult;
    IssueType type = IssueType::Unknown;

    std::string ToString() const;
};

// All problems of one event.
class TestGroupedIssues {
public:
    // The name is const and cannot be changed later, which also means that a group cannot be
    // assigned to another one.
    explicit TestGroupedIssues(std::string name) : m_name(std::move(name)) {}

    const std::string& Name() const { return m_name; }
    // The reference follows later calls of AddIssue(), but iterators and references to single
    // issues can become invalid when the vector grows.
    const std::vector<ValidationIssue>& Issues() const { return m_issues; }
    // Does not look for duplicates: the same problem added twice counts twice.
    void AddIssue(IssueType type, IssueSummaryResult summary) { m_issues.push_back({std::move(summary), type}); }

    // Error is final. Other states are simply replaced, without ranking: Warning followed by
    // Success gives Success, but Error followed by Success stays Error.
    void SetLogStatusType(EndToEndLogStatusType status) {
        if (m_status != EndToEndLogStatusType::Error) m_status = status;
    }
    EndToEndLogStatusType LogStatusType() const { return m_status; }

    std::vector<std::string> ignoredParameters;

    int64_t GetTotalErrorsCount() const { return Count(IssueType::Error); }
    int64_t GetTotalWarningsCount() const { return Count(IssueType::Warning); }
    // Looks at the issues, not at the log status. A group without issues, or with Unknown ones
    // alone, is successful.
    bool IsEventSuccessful() const { return GetTotalErrorsCount() == 0 && GetTotalWarningsCount() == 0; }
    std::string ToString() const;

private:
    // Goes through the whole list on each call, so there is no stored total to keep in step with
    // m_issues.
    int64_t Count(IssueType type) const { return std::ranges::count(m_issues, type, &ValidationIssue::type); }

    const std::string m_name;
    std::vector<ValidationIssue> m_issues;
    EndToEndLogStatusType m_status = EndToEndLogStatusType::Normal;
};

// `played` is the event that the game sent now, `recorded` the one in the recording.
namespace IssueSummaryGenerator {

IssueSummaryResult GenerateNotAwaitedEvent(const AnalyticsEntry& played);
IssueSummaryResult GenerateMissingEvent(const AnalyticsEntry& recorded);
// Three strings in a row: the name of the event, then the expected type, then the actual one.
IssueSummaryResult GenerateEventTypeIsNoEqual(const std::string& event, const std::string& expected,
                                              const std::string& actual);
IssueSummaryResult GenerateExpectedEventParametersMissing(const AnalyticsEntry& played);
IssueSummaryResult GenerateActualEventParametersMissing(const AnalyticsEntry& played, const AnalyticsEntry& recorded);
IssueSummaryResult GenerateMoreEventParametersAsExpected(const std::vector<std::string>& names, const AnalyticsEntry& played,
                                                         const AnalyticsEntry& recorded);
IssueSummaryResult GenerateLessEventParametersAsExpected(const std::vector<std::string>& names, const AnalyticsEntry& played,
                                                         const AnalyticsEntry& recorded);
IssueSummaryResult GenerateEventParametersTypeAreNotEqual(const std::string& parameter, const AnalyticsEntry& played,
                                                          const AnalyticsEntry& recorded);
IssueSummaryResult GenerateEventParametersValuesAreNotEqual(const std::string& parameter, const AnalyticsEntry& played,
                                                            const AnalyticsEntry& recorded);

IssueSummaryResult GenerateExceptionDuringUserClick(const RecordingEntry& step, const ComponentsContainer& components,
                                                    const std::string& error);
IssueSummaryResult GenerateImpossibleUserClick(const RecordingEntry& step, const ComponentsContainer& components);
IssueSummaryResult GenerateMissingSceneObjectSummary(const RecordingEntry& step, const ComponentsContainer& components);

}

}
