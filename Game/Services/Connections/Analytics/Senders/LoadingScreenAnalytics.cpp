#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"

namespace Game::Services::Analytics::inline Senders {

void LoadingScreenAnalytics::SendLoadingScreenShowEvent(const std::string& placement) {
    Send(EventParams(AnalyticsEvents::ScreenShow, {{AnalyticsParams::Placement, placement},
                                                   {AnalyticsParams::ScreenName, ScreenAnalyticsKeys::Loading},
                                                   {AnalyticsParams::LevelOrder, Properties().GetLevelOrder()},
                                                   {AnalyticsParams::UiVersion, Properties().GetUiVersion()}}));
}

}
