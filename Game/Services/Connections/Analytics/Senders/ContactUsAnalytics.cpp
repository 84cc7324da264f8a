#include "Game/Services/Connections/Analytics/Senders/ContactUsAnalytics.h"

#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::Analytics::inline Senders {

void ContactUsAnalytics::SendAnalytics(const std::string& mailId) {
    const int32_t levelId = Get<Saves::UserDataService>().Data<Saves::UserProgressData>().lastOpenedLevelId;
    EventParams event("t_support_send", {{AnalyticsParams::LevelOrder, Properties().GetLevelOrder()},
                                         {AnalyticsParams::LevelId, std::to_string(levelId)},
                                         {AnalyticsParams::MailId, mailId}});
    Properties().AddEconomySnapshot(event);
    Send(event);
}

}
