#include "Game/Services/Foundation/Configuration/AnalyticsUpdateHandlers.h"

#include <charconv>
#include <ranges>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Configuration {

using Velmora::Analytics::AnalyticsType;

// Reads a set of analytics types: their names, separated by commas, or the sum of their flags as a number. Returns None
// if any name is unknown.
static AnalyticsType ReadTypes(std::string_view text) {
    int32_t sum = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), sum).ptr == text.data() + text.size()) {
        return static_cast<AnalyticsType>(sum);
    }
    auto types = AnalyticsType::None;
    for (const auto part : std::views::split(text, ',')) {
        std::string name(part.begin(), part.end());
        std::erase(name, ' ');
        const auto type = Texts::ParseIgnoringCase<AnalyticsType>(name);
        if (!type) return AnalyticsType::None;
        types = types | *type;
    }
    return types;
}

static AnalyticsType TypesOf(const ExcludedAnalyticsEvents& events) {
    if (events.analyticsTypes.empty()) return AnalyticsType::AllPossible;
    auto types = AnalyticsType::None;
    for (const std::string& names : events.analyticsTypes) types = types | ReadTypes(names);
    return types;
}

void AnalyticsEventFilterUpdateHandler::OnConfigUpdated(ConfigUpdateResult result) {
    if (result == ConfigUpdateResult::Error || !m_filter) return;
    m_filter->ClearAllEventFiltersForAdapters(AnalyticsType::AllPossible);
    for (const ExcludedAnalyticsEvents& events : m_config.excludedEvents) {
        const AnalyticsType types = TypesOf(events);
        if (!events.eventsName.empty() && types != AnalyticsType::None) m_filter->AddFilters(events.eventsName, types);
    }
}

void InHouseConfigHashUpdateHandler::OnConfigUpdated(ConfigUpdateResult result) {
    const std::string& hash = m_configuration.data.configHash;
    if (m_analytics && result == ConfigUpdateResult::Success && !hash.empty()) m_analytics->ConfigureParams({hash});
}

}
