#include <gtest/gtest.h>

#include "Game/Board/Table/BoardView.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Session/PlayedLevel.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game::Session {
namespace {

TEST(RestartBubbleTest, ARestartIsOfferedIfThePlayerCannotPayToRestoreTheStock) {
    Phone phone;
    phone.level = 11;
    phone.Start();
    phone.WaitUntil([&] { return phone.Get<CurrentLevel>().level != nullptr; });
    phone.Wait(3);
    phone.Get<Services::Configuration::PaidRestoreConfig>() = {.enable = true, .restartBubbleEnable = true};
    phone.Get<Services::Economy::PaidRestoreStockService>().SetPaidRestoreCount(1);
    auto& level = *phone.Get<CurrentLevel>().level;
    auto& bubble = *level.Board().View().stock->restoreStockView->restartBubbleView;
    const auto isOffered = [&] { return bubble.Owner().IsActiveSelf(); };

    level.Signals().onlyRestoreStockAvailable.SetValue(true);
    phone.Wait(4);
    EXPECT_FALSE(isOffered());
    phone.Wait(1);
    EXPECT_TRUE(isOffered());

    phone.Get<Services::Economy::CoinAwardService>().AwardImmediate({.amount = 100'000, .source = "gift"});
    EXPECT_FALSE(isOffered());
}

}
}
