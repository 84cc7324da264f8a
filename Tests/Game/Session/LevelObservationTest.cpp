#include <gmock/gmock.h>

#include "Game/Services/Connections/Analytics/ContextJson.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game::Session {
namespace {

TEST(LevelObservationTest, TheStartEventContainsThePayerStatusAndTheRewardMultiplier) {
    Phone phone;
    phone.SavePlayerWithWonLevels(14, [](auto& save) { save.shopData.purchasedMade = true; });
    phone.level = 14;
    phone.Start();
    phone.Get<Velmora::Analytics::AnalyticsCoreSettings>().invokedEventInfo = true;
    std::string told;
    const auto listening =
        phone.Get<Velmora::Analytics::IAnalyticsEventInfoInvoker>().EventInvoked.Subscribe([&](const auto& event) {
            if (event.name == "g_start_level") told = Services::Analytics::WriteContext(event.parameters);
        });
    phone.WaitUntil([&] { return !told.empty(); });
    EXPECT_THAT(told, testing::HasSubstr(R"("payer_status":"SleepPayer")"));
    EXPECT_THAT(told, testing::HasSubstr(R"("level_reward_multiplier":1.5)"));
    EXPECT_THAT(told, testing::HasSubstr(R"("paid_restore_enabled":true)"));
}

}
}
