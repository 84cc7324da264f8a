#include "Game/Services/Connections/Analytics/Senders/UaAnalytics.h"

#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"

namespace Game::Services::Analytics::inline Senders {

using Storage::PlayerPrefsStorage;

void UaAnalytics::TrySendFinishLevelOne() {
    if (Get<PlayerPrefsStorage>().Load<bool>(FinishLevelOneSentKey)) return;
    Send(EventParams("ua_finish_level_1"), AnalyticsType::Firebase);
    SuppressFinishLevelOne();
}

void UaAnalytics::SuppressFinishLevelOne() { Get<PlayerPrefsStorage>().Save(FinishLevelOneSentKey, true); }

void UaAnalytics::ResetFinishLevelOne() { Get<PlayerPrefsStorage>().Delete(FinishLevelOneSentKey); }

Engine::Task<> UaAnalytics::DeleteDataAsync() {
    ResetFinishLevelOne();
    co_return;
}

}
