#pragma once

#include <optional>
#include <vector>

#include "Game/Services/Connections/Analytics/AnalyticsPropertiesProvider.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Modules/Analytics/IAnalyticsService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Analytics {

// The base of all who tell what happens in the game. Mostly they tell our own analytics, and nobody else.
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

// Adds to the events of screens or levels what a feature knows. What an event says already stays as it is.
template <class Context>
class IAnalyticsParamsContributor {
public:
    virtual ~IAnalyticsParamsContributor() = default;
    virtual void Contribute(EventParams& event, const Context& context) = 0;
};

// Of "g_popup_show" and "g_popup_click".
struct GameplayScreenAnalyticsEventContext {
    std::optional<std::string> contextOverrideJson;  // what the screen itself has to say under "context"
};
using IScreenAnalyticsContributor = IAnalyticsParamsContributor<GameplayScreenAnalyticsEventContext>;

// Of "g_start_level", "g_continue_level", "g_exit_level" and "g_finish_level".
struct LevelAnalyticsEventContext {
    bool isLevelWon = false;
};
using ILevelAnalyticsContributor = IAnalyticsParamsContributor<LevelAnalyticsEventContext>;

// A sender whose events others add to. They are asked in the order of their registration.
template <class Context>
class AnalyticsBase : protected AnalyticsSender {
protected:
    using AnalyticsSender::AnalyticsSender;

    void SendEnriched(EventParams event, const Context& context) {
        // Only now, because some of them use senders themselves.
        if (!m_contributors) m_contributors = Services().template All<IAnalyticsParamsContributor<Context>>();
        for (auto* contributor : *m_contributors) {
            try {
                contributor->Contribute(event, context);
            } catch (const std::exception& error) {
                Get<Velmora::Logging::IGlobalLogger>().Error(error, "[Analytics] '{0}' lacks something", event.eventName);
            }
        }
        Send(event);
    }

private:
    std::optional<std::vector<IAnalyticsParamsContributor<Context>*>> m_contributors;
};

}
