#include <gtest/gtest.h>

#include "Game/MainScreen/Tabs/NavigationBarView.h"
#include "Game/OldTown/MetaService.h"
#include "Game/OldTown/Quests/MetaQuestsCells.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/NavigationBar/NavigationService.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Rewards::RewardType;
using Services::Windows::GameWindowsNames::MetaGalleryWindow;
using Services::Windows::GameWindowsNames::MetaQuestsPopup;
using Services::Windows::WindowsNames::GameplayWindow;
using Services::Windows::WindowsNames::MainWindow;

TEST(OldTownRoadVisitTest, EachRewardOfTheXpRoadIsGivenOnce) {
    Phone phone;
    phone.SavePlayerWithWonLevels(7);
    const auto start = [&phone] {
        phone.Start();
        phone.WaitFor(MainWindow);
        phone.Wait(1);
        phone.Get<OldTown::MetaConfig>() = {
            .PreloadScenePercent = 2,
            .Scenes = {{"old_town", 0, {{"house", {{1, 3, 10}}}, {"well", {{1, 3, 10}}}}}},
            .RoadRewards = {{10, {{"coin_reward", 40}, {"booster_hint", 2}}}, {20, {{"coin_reward", 60}}}}};
        phone.RunInBackground(phone.Get<OldTown::MetaService>().InitializeAsync());
        phone.Wait(0.5);
    };
    start();
    const auto count = [&](RewardType type) {
        return phone.Get<Services::Rewards::IRewardService>().GetBalance(type).count;
    };
    const int32_t coins = count(RewardType::Coins), hints = count(RewardType::Hint);
    const auto go = [&](const Velmora::Windows::WindowId& page) {
        phone.RunInBackground(
            phone.Get<Services::NavigationBar::NavigationService>().CurrentActivity()->Navigate({page.ToString()}));
        phone.WaitUntil([&] { return phone.IsOpen(page); });
        phone.Wait(1);
    };
    const auto buy = [&](const std::string& building) {
        for (const auto* row : phone.Application().world.Root().GetAll<OldTown::RowQuestsCellView>()) {
            if (!row->Owner().IsActive() || row->Data().objectKey.buildingId != building) continue;
            return phone.Press(*row->Owner().Find("Row"));
        }
        FAIL() << "no row shows " << building;
    };

    go(MetaQuestsPopup);
    buy("house");
    phone.WaitUntil([&] { return phone.IsOpen(MetaGalleryWindow); });
    phone.Wait(4);
    phone.StayInBackground(60);
    phone.Wait(6);
    EXPECT_EQ(count(RewardType::Coins), coins + 40);
    EXPECT_EQ(count(RewardType::Hint), hints + 2);
    phone.Press("Close");
    phone.WaitFor(MainWindow);

    go(MetaQuestsPopup);
    buy("well");
    phone.WaitUntil([&] { return phone.IsOpen(MetaGalleryWindow); });
    phone.Wait(9);
    EXPECT_EQ(count(RewardType::Coins), coins + 100);
    phone.Press("Close");
    phone.WaitFor(MainWindow);
    go(MetaGalleryWindow);
    EXPECT_EQ(count(RewardType::Coins), coins + 100);

    const auto tap = [&](std::string_view tab) {
        for (const auto* button : phone.Application().world.Root().GetAll<MainScreen::NavigationBarButtonView>()) {
            if (button->NavigationId() == tab) return phone.Press(button->Owner());
        }
        FAIL() << "there is no tab " << tab;
    };
    tap("MainWindow");
    phone.WaitFor(MainWindow);
    go(MetaGalleryWindow);
    tap("ProgressMap");
    phone.Wait(3);
    EXPECT_FALSE(phone.IsOpen(MetaGalleryWindow)) << phone.OpenWindows();

    // After a restart the old town is empty again, but the rewards of its XP road are not repeated.
    start();
    go(MetaQuestsPopup);
    buy("house");
    phone.Wait(15);
    EXPECT_EQ(phone.Get<OldTown::IMetaStore>().State()->currentXp, 10);
    EXPECT_EQ(count(RewardType::Coins), coins + 100);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

}
}
