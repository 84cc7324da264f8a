/*
 * Declares the event filter and the service that sends events through it. The service also offers
 * a signal, switched on in the settings, through which other code can watch the events.
 */
#pragma once

#include <functional>
#include <map>

#include "Engine/Events/Signal.h"
#include "Modules/Analytics/IAnalyticsEventFilter.h"
#include "Modules/Analytics/IAnalyticsService.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Analytics {

class AnalyticsEventFilter : public IAnalyticsEventFilter {
public:
    void AddFilters(std::span<const std::string> events, AnalyticsType types) override;
    void ClearFilters(std::span<const std::string> events, AnalyticsType types) override;
    void ClearAllEventFiltersForAdapters(AnalyticsType types) override;
    bool IsFilterSet(std::string_view event, AnalyticsType types) const override;

private:
    // Keyed by event name. The transparent comparison lets IsFilterSet search with a string_view
    // without building a string. An event without blocked receivers has no entry.
    std::map<std::string, AnalyticsType, std::less<>> m_blocked;
};

struct AnalyticsCoreSettings {
    bool invokedEventInfo = false;  // whether `EventInvoked` fires
};

struct AnalyticEventInfo {
    // The name and the parameters refer to the event being sent, so a listener that needs them
    // later has to copy them.
    const std::string& name;
    AnalyticsType analyticsType;
    const EventValues& parameters;
};

// Lets other code watch all events that the game sends. The event info is valid only while `EventInvoked` fires.
class IAnalyticsEventInfoInvoker {
public:
    virtual ~IAnalyticsEventInfoInvoker() = default;
    virtual bool IsInvocationEnabled() const = 0;
    Engine::Signal<const AnalyticEventInfo&> EventInvoked;
};

class AnalyticsService : public IAnalyticsService, public IAnalyticsEventInfoInvoker {
public:
    AnalyticsService(std::vector<IAnalyticsElement*> elements, const IAnalyticsEventFilter& filter,
                     const AnalyticsCoreSettings& settings, Logging::ILogger& logger)
        : m_elements(std::move(elements)), m_filter(filter), m_settings(settings), m_logger(logger) {}

    void SendEvent(const EventParams& event, AnalyticsType types) override;
    bool IsInvocationEnabled() const override { return m_settings.invokedEventInfo; }

private:
    // Plain pointers that the service does not delete, so the elements must outlive it.
    std::vector<IAnalyticsElement*> m_elements;
    const IAnalyticsEventFilter& m_filter;
    // Read through the reference on each call, so a later change of the setting takes effect at
    // once.
    const AnalyticsCoreSettings& m_settings;
    Logging::ILogger& m_logger;
};

}
