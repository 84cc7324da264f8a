#include "Game/Services/Configuration/AnalyticsUpdateHandlers.h"

#include "Game/Services/Texts/IgnoringCase.h"

namespace Game::Services::Configuration {

using Velmora::Analytics::AnalyticsType;

// Names that nobody has are passed over.
static AnalyticsType TypesOf(const ExcludedAnalyticsEvents& events) {
    if (events.analyticsTypes.empty()) return AnalyticsType::AllPossible;
    auto types = AnalyticsType::None;
    for (const std::string& name : events.analyticsTypes) {
        types = types | Texts::ParseIgnoringCase<AnalyticsType>(name).value_or(AnalyticsType::None);
    }
    return types;
}

void AnalyticsEventFilterUpdateHandler::OnConfigUpdated(ConfigUpdateResult result) {
    if (result == ConfigUpdateResult::Error) return;
    m_filter.ClearAllEventFiltersForAdapters(AnalyticsType::AllPossible);
    for (const ExcludedAnalyticsEvents& events : m_config.excludedEvents) {
        const AnalyticsType types = TypesOf(events);
        if (!events.eventsName.empty() && types != AnalyticsType::None) m_filter.AddFilters(events.eventsName, types);
    }
}

void InHouseConfigHashUpdateHandler::OnConfigUpdated(ConfigUpdateResult result) {
    const std::string& hash = m_configuration.data.configHash;
    if (result == ConfigUpdateResult::Success && !hash.empty()) m_analytics.ConfigureParams({hash});
}

}
