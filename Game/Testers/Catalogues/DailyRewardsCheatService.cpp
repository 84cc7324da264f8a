#include "Game/Testers/Catalogues/DailyRewardsCheatService.h"

#include "Engine/Frame/Frame.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Testers {

using namespace LiveOps::DailyRewards;

void DailyRewardsCheatService::RepeatReward(bool isOn) {
    m_received.End();
    if (!isOn) return;
    m_received = Get<DailyRewardsService>().Changed.Subscribe([this] { m_work.Run(ForgetReward()); });
    m_work.Run(ForgetReward());
}

Engine::Task<> DailyRewardsCheatService::ForgetReward() {
    co_await Get<Engine::Frame>().Until([this] { return !Get<DailyRewardsPopupController>().IsPopupOpen(); });
    Get<Services::Saves::UserDataService>().Data<Services::Saves::DailyRewardsData>().lastReceivedRewardDayOfYear = -1;
}

void DailyRewardsCheatService::UseUtcNow(bool isOn) {
    m_usesUtcNow = isOn;
    OnTimeSynced.Fire();
}

std::optional<Engine::LocalTime> DailyRewardsCheatService::CurrentTime() const {
    if (!m_usesUtcNow) return DailyRewardsTimeSource::CurrentTime();
    return Engine::LocalTime(Get<Engine::Frame>().Clock().UtcNow().time_since_epoch());
}

}
