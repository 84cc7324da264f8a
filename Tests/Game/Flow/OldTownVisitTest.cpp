#include <gtest/gtest.h>

#include "Game/OldTown/MetaGates.h"
#include "Game/OldTown/MetaServiceExtensions.h"
#include "Game/OldTown/Quests/MetaQuestsCells.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"
#include "Game/Services/Configuration/RemoteConfiguration.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using namespace OldTown;
namespace GameWindowsNames = Services::Windows::GameWindowsNames;
using Services::Windows::WindowsNames::GameplayWindow;
using Services::Windows::WindowsNames::MainWindow;

// Somebody for whom the older world is switched on, at home.
class Settler {
public:
    Settler() {
        Switch(true);
        phone.Start();
        phone.WaitFor(GameplayWindow);
        phone.SkipTutorials();
        phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 3;
        phone.Get<Services::Saves::UserDataService>().SavePlayerData();
        phone.Close();
        ComeHome();
    }
    void ComeHome() {
        phone.Start();
        phone.WaitFor(MainWindow);
        phone.Wait(1);
    }
    void Switch(bool isOn) {
        for (auto& flag : m_flags.definitions) {
            if (flag.key == Services::Configuration::FeatureFlags::MetaOld.value) flag.enabled = isOn;
        }
    }
    void Buy(const char* building) {
        phone.Keep(phone.Get<IMetaService>().PurchaseObjectAsync({"old_town", building, 1}));
        phone.Keep(phone.Get<MetaSceneService>().SyncScene({}));
        phone.Wait(1.5);
    }
    // With a tap into the list.
    void BuyRow(const std::string& building) {
        for (const auto* row : phone.Application().world.Root().GetAll<RowQuestsCellView>()) {
            if (!row->Owner().IsActive() || row->Data().objectKey.buildingId != building) continue;
            phone.Press(*row->Owner().Find("Row"));
            phone.Wait(6);
            return;
        }
        FAIL() << "no row shows " << building;
    }
    // What stands in the scene behind the menu, or "none".
    std::string Scene() {
        const auto* scene = phone.Application().world.Root().GetInChildren<OldTown::MetaSceneRoot>();
        if (!scene) return "none";
        std::string built;
        for (const auto* view : scene->Owner().GetAll<SceneObjectView>()) {
            if (view->Owner().IsActive()) built += view->buildingId + " ";
        }
        return built;
    }

private:
    Services::Configuration::FeatureFlagsConfig m_flags = Services::Configuration::ReadShippedConfiguration().featureFlags;

public:
    Phone phone{[this](Engine::Container& container) { container.Instance(m_flags); }};
};

TEST(OldTownVisitTest, WhatIsBuiltStandsBehindHomeUntilTheGameEnds) {
    Settler player;
    Phone& phone = player.phone;
    EXPECT_EQ(player.Scene(), "") << "nothing is built yet";
    EXPECT_FALSE(phone.IsShown("World")) << "the scene is seen in its place";
    EXPECT_EQ(phone.TextOf("Quests/**/Progress/Text"), "0/7");
    phone.Press("Quests/**/Title");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::MetaQuestsPopup); });
    phone.Wait(1);
    EXPECT_EQ(phone.TextOf("Stars/**/Value"), "100");
    player.BuyRow("house");
    player.BuyRow("bakery");
    phone.Press("Close");
    phone.WaitFor(MainWindow);
    EXPECT_EQ(player.Scene(), "house bakery ");
    EXPECT_EQ(phone.TextOf("Quests/**/Progress/Text"), "2/7");

    phone.Press("Play");
    phone.WaitFor(GameplayWindow);
    EXPECT_EQ(player.Scene(), "none");
    phone.LeaveLevel();
    phone.WaitFor(MainWindow);
    EXPECT_EQ(player.Scene(), "house bakery ");

    // It is kept nowhere.
    phone.Kill();
    player.ComeHome();
    EXPECT_EQ(player.Scene(), "");
    EXPECT_EQ(phone.Get<IMetaStore>().State()->stars, 100);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(OldTownVisitTest, SwitchedOffInBetweenItLeavesHomeAsItIsForEverybodyElse) {
    Settler player;
    Phone& phone = player.phone;
    player.Buy("house");
    player.Switch(false);
    player.Buy("bakery");
    EXPECT_EQ(player.Scene(), "house ");
    phone.Press("Play");
    phone.WaitFor(GameplayWindow);
    phone.LeaveLevel();
    phone.WaitFor(MainWindow);
    EXPECT_TRUE(phone.IsShown("World"));
    EXPECT_EQ(phone.TextOf("Quests/**/Progress/Text"), "");

    player.Switch(true);
    phone.Press("Play");
    phone.WaitFor(GameplayWindow);
    phone.LeaveLevel();
    phone.WaitFor(MainWindow);
    EXPECT_EQ(player.Scene(), "house ");
    EXPECT_FALSE(phone.IsShown("World"));

    player.Switch(false);
    player.ComeHome();
    EXPECT_EQ(player.Scene(), "none");
    EXPECT_TRUE(phone.IsShown("World"));
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

}
}
