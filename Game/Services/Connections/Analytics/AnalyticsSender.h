#pragma once

#include <optional>
#include <vector>

#include "Game/Services/Connections/Analytics/AnalyticsPropertiesProvider.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Modules/Analytics/IAnalyticsService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Analytics {

class AnalyticsSender : protected Engine::ServiceUser {
protected:
    using ServiceUser::ServiceUser;

    void Send(const EventParams& event, AnalyticsType types = AnalyticsType::InHouse) const {
        m_service.SendEvent(event, types);
    }
    const AnalyticsPropertiesProvider& Properties() const { return m_properties; }

private:
    Velmora::Analytics::IAnalyticsService& m_service = Get();
    const AnalyticsPropertiesProvider& m_properties = Get<AnalyticsPropertiesProvider>();
};

// Lets a feature add parameters to the events of popups or levels. Parameters that an event already has are not
// changed.
template <class Context>
class IAnalyticsParamsContributor {
public:
    virtual ~IAnalyticsParamsContributor() = default;
    virtual void Contribute(EventParams& event, const Context& context) = 0;
};

// For the events "g_popup_show" and "g_popup_click".
struct GameplayScreenAnalyticsEventContext {
    // The popup's own value for the parameter "context". It is only sent if a contributor adds it to the event.
    std::optional<std::string> contextOverrideJson;
};
using IScreenAnalyticsContributor = IAnalyticsParamsContributor<GameplayScreenAnalyticsEventContext>;

// For the events "g_start_level", "g_continue_level", "g_exit_level" and "g_finish_level".
struct LevelAnalyticsEventContext {
    bool isLevelWon = false;
};
using ILevelAnalyticsContributor = IAnalyticsParamsContributor<LevelAnalyticsEventContext>;

// Base class for senders whose events get more parameters from contributors.
template <class Context>
class AnalyticsBase : protected AnalyticsSender {
protected:
    using AnalyticsSender::AnalyticsSender;

    void SendEnriched(EventParams event, const Context& context) {
        // The constructor cannot look up the contributors, because some of them need senders themselves.
        if (!m_contributors) m_contributors = Services().template All<IAnalyticsParamsContributor<Context>>();
        for (auto* contributor : *m_contributors) {
            try {
                contributor->Contribute(event, context);
            } catch (const std::exception& error) {
                Get<Velmora::Logging::IGlobalLogger>().Error(
                    error, "[Analytics] Could not add all parameters to the event '{0}'", event.eventName);
            }
        }
        Send(event);
    }

private:
    std::optional<std::vector<IAnalyticsParamsContributor<Context>*>> m_contributors;
};

}
