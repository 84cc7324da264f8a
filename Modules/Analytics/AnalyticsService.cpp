/*
 * Sends each event to the receivers that the caller asked for and that the filter does not block.
 * The filter keeps a set of blocked receivers per event name, and SendEvent asks it once for each
 * requested element.
 */
#include "Modules/Analytics/AnalyticsService.h"

namespace Velmora::Analytics {

std::vector<AnalyticsType> GetIndividualFlags(AnalyticsType types) {
    std::vector<AnalyticsType> flags;
    for (const auto flag :
         {AnalyticsType::Firebase, AnalyticsType::Appsflyer, AnalyticsType::Facebook, AnalyticsType::InHouse}) {
        // Tests single bits only, so the combined value All comes back as Firebase and Appsflyer,
        // and None as an empty list.
        if (HasAll(types, flag)) flags.push_back(flag);
    }
    return flags;
}

std::string ToFriendlyString(AnalyticsType types) {
    std::string text;
    for (const AnalyticsType flag : GetIndividualFlags(types)) {
        if (!text.empty()) text += " | ";
        text += Engine::NameOf(flag);
    }
    return text;
}

void AnalyticsEventFilter::AddFilters(std::span<const std::string> events, AnalyticsType types) {
    // Without this check, the lookup below would create entries that block nothing.
    if (types == AnalyticsType::None) return;
    for (const std::string& event : events) {
        AnalyticsType& blocked = m_blocked[event];
        blocked = blocked | types;
    }
}

void AnalyticsEventFilter::ClearFilters(std::span<const std::string> events, AnalyticsType types) {
    for (const std::string& event : events) {
        const auto found = m_blocked.find(event);
        if (found == m_blocked.end()) continue;
        found->second = Without(found->second, types);
        // An event with 5 blocked (Firebase and Facebook) keeps 4 after Firebase is cleared, and
        // its entry goes once Facebook is cleared too.
        if (found->second == AnalyticsType::None) m_blocked.erase(found);
    }
}

void AnalyticsEventFilter::ClearAllEventFiltersForAdapters(AnalyticsType types) {
    // The names are copied first, because ClearFilters erases entries from the map that this loop
    // walks through.
    std::vector<std::string> events;
    for (const auto& [event, blocked] : m_blocked) events.push_back(event);
    ClearFilters(events, types);
}

bool AnalyticsEventFilter::IsFilterSet(std::string_view event, AnalyticsType types) const {
    const auto found = m_blocked.find(event);
    return found != m_blocked.end() && HasAll(found->second, types);
}

void AnalyticsService::SendEvent(const EventParams& event, AnalyticsType types) {
    for (IAnalyticsElement* element : m_elements) {
        const AnalyticsType type = element->Type();
        if (!HasAll(types, type) || m_filter.IsFilterSet(event.eventName, type)) continue;
        // Caught per element, so that one failing receiver does not keep the event from the next
        // ones.
        try {
            element->SendEvent(event);
        } catch (const std::exception& error) {
            m_logger.Error(error, "[AnalyticsService] Could not send the event '{1}' to {0}", type, event.eventName);
        }
    }
    // Fires once per call with the receivers as requested, even if some were filtered or failed.
    if (m_settings.invokedEventInfo) EventInvoked.Fire({event.eventName, types, event.params});
}

}
