#include "Game/Services/Connections/Analytics/Senders/IdfaAnalytics.h"

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"

namespace Game::Services::Analytics::inline Senders {

RECORD_MEMBERS(IdfaEventData, "Game.Services.Analytics.IdfaEventData", Name, Action)
RECORD_MEMBERS(IdfaEventsStack, "Game.Services.Analytics.IdfaEventsStack", Events)

void IdfaAnalytics::SendKeptEvents() {
    auto& storage = Get<Storage::PlayerPrefsStorage>();
    const std::string text = storage.Load<std::string>(IdfaEventsKey);
    if (text.empty()) return;
    const auto kept = Engine::FromJson<IdfaEventsStack>(text);
    if (!kept)
        Get<Velmora::Logging::IGlobalLogger>().Warning(
            "[IdfaAnalytics] The saved events are invalid and will be deleted: '{0}'", text);
    auto& screens = Get<GameplayScreenAnalytics>();
    for (const IdfaEventData& event : kept ? kept->Events : std::vector<IdfaEventData>()) {
        if (event.Name == "show") {
            screens.SendPopupShowEvent(
                {.placement = AnalyticsPlacements::Idfa, .screenName = ScreenAnalyticsKeys::ScreenAttConsent});
        } else if (event.Name == "action") {
            screens.SendPopupActionEvent({.placement = AnalyticsPlacements::Idfa,
                                          .screenName = ScreenAnalyticsKeys::ScreenAttConsent,
                                          .action = event.Action});
        }
    }
    storage.Delete(IdfaEventsKey);
}

}
