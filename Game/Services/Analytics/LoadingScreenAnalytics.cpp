#include "Game/Services/Analytics/LoadingScreenAnalytics.h"

namespace Game::Services::Analytics {

void LoadingScreenAnalytics::SendLoadingScreenShowEvent(const std::string& placement) {
    Send(EventParams(AnalyticsEvents::ScreenShow, {{AnalyticsParams::Placement, placement},
                                                   {AnalyticsParams::ScreenName, ScreenAnalyticsKeys::Loading},
                                                   {AnalyticsParams::LevelOrder, Properties().GetLevelOrder()},
                                                   {AnalyticsParams::UiVersion, Properties().GetUiVersion()}}));
}

}
