#include "Game/Gallery/Workbench/EventsScene.h"

#include <deque>

#include "Engine/Interface/Label.h"
#include "Engine/Interface/RecyclingList.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Connections/Analytics/ContextJson.h"
#include "Game/Services/Connections/Analytics/Senders/GamePlayLoginAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Analytics/AnalyticsService.h"

namespace Game::Gallery::inline Workbench {

using namespace Services::Analytics;
using namespace Velmora::Analytics;

namespace {

class EventsPage {
public:
    explicit EventsPage(Engine::Application& application)
        : m_application(application), m_stage(application),
          m_page(application.templates.Create("Gallery/Events", application.world.Root())) {
        Engine::Container& services = m_stage.Services();
        services.Get<AnalyticsCoreSettings>().invokedEventInfo = true;
        m_listening = services.Get<IAnalyticsEventInfoInvoker>().EventInvoked.Subscribe(
            [this](const AnalyticEventInfo& event) { Add(event); });
        services.Get<GamePlayLoginAnalytics>().SendAppOpenEvent();
        services.Get<LoadingScreenAnalytics>().SendLoadingScreenShowEvent(LoadingScreenPlacementKeys::Game);
        m_stage.Open(Services::Windows::WindowsNames::SettingsWindow);
    }

private:
    void Add(const AnalyticEventInfo& event) {
        m_events.push_front({event.name + "  >  " + ToFriendlyString(event.analyticsType), WriteContext(event.parameters)});
        if (m_events.size() > 100) m_events.pop_back();
        m_page.GetInChildren<Engine::RecyclingList>()->Show(
            m_events.size(),
            [this](Engine::Object& parent) -> Engine::Object& {
                return m_application.templates.Create("Gallery/EventsRow", parent);
            },
            [this](Engine::Object& row, size_t index) {
                row.Find("Name")->Get<Engine::Label>()->SetText(m_events[index].first);
                row.Find("About")->Get<Engine::Label>()->SetText(m_events[index].second);
            });
    }

    Engine::Application& m_application;
    WindowStage m_stage;
    Engine::Object& m_page;
    std::deque<std::pair<std::string, std::string>> m_events;
    Engine::Subscription m_listening;
};

}

Scene EventsScene() {
    return {"Gallery/Events",
            [](Engine::Application& application) -> std::shared_ptr<void> {
                application.templates.Create("Gallery/Stage", application.world.Root(), {{"look", "classic"}});
                return std::make_shared<EventsPage>(application);
            },
            "The settings window, and the analytics events that it sends"};
}

}
