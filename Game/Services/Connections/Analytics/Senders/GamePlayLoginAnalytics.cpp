#include "Game/Services/Connections/Analytics/Senders/GamePlayLoginAnalytics.h"

#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Modules/User/UserService.h"

namespace Game::Services::Analytics::inline Senders {

void GamePlayLoginAnalytics::SendAppLoginEvent() {
    const std::string locale = Get<Localization::ILocalizationCodeSource>().SelectedLocaleCode();
    const auto& account = Get<Velmora::User::UserService>().Account();
    EventParams event("app_login", {{AnalyticsParams::LocaleName, locale.empty() ? "en" : locale},
                                    {AnalyticsParams::UserId, account ? account->userId : 0},
                                    {AnalyticsParams::Environment, "production"}});
    Properties().AddEconomySnapshot(event);
    std::string ids, titles;
    for (const auto& test : Get<Configuration::RemoteConfiguration>().data.abTests) {
        ids += std::to_string(test.id) + ",";
        titles += test.segmentTitle + ",";
    }
    if (!ids.empty()) event.Add("ab_test_id", ids).Add("segmentTitle", titles);
    Send(event);
}

}
