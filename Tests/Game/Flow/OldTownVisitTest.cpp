#include <gtest/gtest.h>

#include "Game/OldTown/MetaDisplayService.h"
#include "Game/OldTown/MetaGates.h"
#include "Game/OldTown/MetaServiceExtensions.h"
#include "Game/OldTown/Quests/MetaQuestsCells.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

namespace GameWindowsNames = Services::Windows::GameWindowsNames;
using Services::Configuration::Switched;
using Services::Windows::WindowsNames::GameplayWindow;
using Services::Windows::WindowsNames::MainWindow;

// A player on the main screen, with the old town switched on.
class Settler {
public:
    Settler() {
        Switch(true);
        phone.SavePlayerWithWonLevels(5);
        ComeHome();
    }
    void ComeHome() {
        phone.Start();
        phone.WaitFor(MainWindow);
        phone.Wait(1);
    }
    void Switch(bool isOn, Services::Configuration::FeatureFlagKey key = Services::Configuration::FeatureFlags::MetaOld) {
        for (auto& flag : m_flags.definitions) {
            if (flag.key == key.value) flag.enabled = isOn;
        }
    }
    void Buy(const char* building) {
        phone.RunInBackground(phone.Get<Switched<OldTown::IMetaService>>()->PurchaseObjectAsync({"old_town", building, 1}));
        phone.RunInBackground(phone.Get<OldTown::MetaSceneService>().SyncScene({}));
        phone.Wait(1.5);
    }
    void BuyRow(const std::string& building) {
        for (const auto* row : phone.Application().world.Root().GetAll<OldTown::RowQuestsCellView>()) {
            if (!row->Owner().IsActive() || row->Data().objectKey.buildingId != building) continue;
            phone.Press(*row->Owner().Find("Row"));
            phone.Wait(6);
            return;
        }
        FAIL() << "no row shows " << building;
    }
    std::string GoTo(size_t tab) {
        auto buttons = phone.Buttons();
        std::erase_if(buttons, [](const auto* button) { return button->Name() != "NavigationTab"; });
        phone.Press(*buttons.at(tab));
        phone.Wait(2);
        return phone.OpenWindows();
    }
    // Ids of the buildings in the scene behind the main screen. "none" if there is no scene.
    std::string Scene() {
        const auto* scene = phone.Application().world.Root().GetInChildren<OldTown::MetaSceneRoot>();
        if (!scene) return "none";
        std::string built;
        for (const auto* view : scene->Owner().GetAll<OldTown::SceneObjectView>()) {
            if (view->Owner().IsActive()) built += view->buildingId + " ";
        }
        return built;
    }

private:
    Services::Configuration::FeatureFlagsConfig m_flags = Services::Configuration::ReadShippedConfiguration().featureFlags;

public:
    Phone phone{[this](Engine::Container& container) { container.Instance(m_flags); }};
};

TEST(OldTownVisitTest, TheMainScreenShowsTheBuildingsUntilTheGameIsClosed) {
    Settler player;
    Phone& phone = player.phone;
    EXPECT_EQ(player.Scene(), "") << "nothing is built yet";
    EXPECT_FALSE(phone.IsShown("World")) << "the scene replaces the usual background";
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

    // A new building must be visible even if its animation is cancelled.
    {
        Engine::CancellationSource impatience;
        phone.RunInBackground(phone.Get<Switched<OldTown::IMetaService>>()->PurchaseObjectAsync({"old_town", "garden", 1}));
        phone.RunInBackground(phone.Get<OldTown::MetaSceneService>().SyncScene(impatience.Token()));
        phone.Wait(0.3);
        impatience.Cancel();
        phone.Get<OldTown::MetaSceneService>().SyncSceneImmediately();
        phone.Wait(0.1);
        const auto* garden = phone.Application().world.Root().Find("**/Land/garden");
        ASSERT_TRUE(garden);
        EXPECT_EQ(garden->Get<Engine::CanvasGroup>()->alpha, 1);
    }

    // The buildings and stars of the old town are not saved.
    phone.Kill();
    player.ComeHome();
    EXPECT_EQ(player.Scene(), "");
    EXPECT_EQ(phone.Get<OldTown::IMetaStore>().State()->stars, 100);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(OldTownVisitTest, TheNavigationBarLeadsToTheOtherPagesAndBack) {
    constexpr size_t Shop = 0, Home = 1, Map = 2;
    Settler player;
    player.Buy("house");
    EXPECT_EQ(player.GoTo(Shop), "ShopView");
    EXPECT_EQ(player.GoTo(Home), "MainWindow");
    for (const size_t tab : {Home, Map}) {
        player.phone.Press("QuestsButton");
        player.phone.Wait(1);
        EXPECT_EQ(player.phone.TextOf("Stars/**/Value"), "90");
        EXPECT_EQ(player.GoTo(tab), tab == Home ? "MainWindow" : "RegionHudController");
        EXPECT_EQ(player.phone.TextOf("Stars/**/Value"), "0") << "these pages show the stars of the new town";
    }
    EXPECT_EQ(player.GoTo(Home), "MainWindow");
    EXPECT_EQ(player.Scene(), "house ");
    EXPECT_FALSE(player.phone.IsShown("World"));
}

TEST(OldTownVisitTest, TheStarCounterWorksWithoutTheNewTown) {
    Settler player;
    player.Switch(false, Services::Configuration::FeatureFlags::Meta);
    player.ComeHome();
    player.Buy("house");
    EXPECT_EQ(player.phone.TextOf("Stars/**/Value"), "90");
    player.phone.Close();
    EXPECT_TRUE(player.phone.errors.empty()) << player.phone.errors.front();
}

template <class... T>
void CountCreated(Engine::Container& container, int& count) {
    (container.Single<T>([&count](Engine::Container&) -> std::unique_ptr<T> {
        ++count;
        throw std::runtime_error("switched off");
    }),
     ...);
}

TEST(OldTownVisitTest, NoServiceOfTheOldTownIsCreatedWhileItIsSwitchedOff) {
    int made = 0;
    Phone phone([&](Engine::Container& container) {
        CountCreated<OldTown::MetaServiceEnable, OldTown::MetaService, OldTown::IMetaStore, OldTown::MetaConfigMapsProvider,
                     OldTown::MetaSceneService, OldTown::MetaDisplayService>(container, made);
    });
    phone.StartAtHome();
    phone.Press("Play");
    phone.WaitFor(GameplayWindow);
    phone.LeaveLevel();
    phone.WaitFor(MainWindow);
    EXPECT_EQ(made, 0);
    EXPECT_FALSE(phone.IsShown("QuestsButton"));
}

TEST(OldTownVisitTest, SwitchingTheOldTownOffRestoresTheUsualMainScreen) {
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
