#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarButtons.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarTabs.h"
#include "Game/Services/Interface/NavigationBar/NavigationService.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Services::NavigationBar {
namespace {

using testing::ElementsAre;

struct Pages : INavigationHandler {
    void Initialize(const NavigationBarConfig& loaded, Velmora::Memory::MemoryContext) override { config = loaded; }
    Engine::Task<> Navigate(NavigationRequest request) override {
        opened.push_back(request.id);
        co_return;
    }
    Engine::Task<> CloseAsync() override { co_return; }

    NavigationBarConfig config;
    std::vector<std::string> opened;
};

struct NavigationBarTest : testing::Test {
    void SetHasBar(bool hasBar) {
        player.Get<Configuration::FeatureFlagsConfig>().definitions = {{"feature.navigation_bar", hasBar}};
    }

    Pages pages;
    TestPlayer player{[this](Engine::Container& container) { container.Instance(pages).As<INavigationHandler>(); }};
    NavigationService& navigation = player.Get<NavigationService>();
};

TEST_F(NavigationBarTest, TheActivityOfTheBarCanEndAfterItsFeatureFlagHasChanged) {
    for (const bool hasBar : {true, false}) {
        SetHasBar(hasBar);
        const auto loaded = navigation.InitializeAsync(player.Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
        ASSERT_TRUE(loaded.IsDone());
        const auto activity = navigation.BeginActivity();
        EXPECT_EQ(activity != nullptr, hasBar);
        if (activity) {
            EXPECT_THROW(navigation.BeginActivity(), std::logic_error);
            EXPECT_TRUE(activity->Navigate({std::string(NavigationBarTabIds::Shop)}).IsDone());
        }
        SetHasBar(!hasBar);
        navigation.EndActivity();
        EXPECT_EQ(navigation.CurrentActivity(), nullptr);
        if (activity) EXPECT_THROW((void)activity->CloseAsync(), std::logic_error);
    }
    EXPECT_THAT(pages.opened, ElementsAre("ShopView"));
    EXPECT_THROW(navigation.EndActivity(), std::logic_error);
}

TEST_F(NavigationBarTest, EachAvailableTabHasAButton) {
    SetHasBar(true);
    const auto loaded = navigation.InitializeAsync(player.Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
    auto& screen = player.application.templates.Create("Gallery/Widgets", player.application.world.Root());
    const auto made = CreateButtons(pages.config, *screen.Find("Safe/Bar/Tabs"), {&player.application.templates, "classic"},
                                    [](std::string_view tab) { return tab != NavigationBarTabIds::ProgressMap; });
    ASSERT_EQ(made.buttons.size(), 2u);
    EXPECT_EQ(made.tokens[0].tokenId, "navigation_bar_shop_button_ui_token");
    std::vector<std::string> clicked;
    const auto listening = made.buttons[1]->Clicked.Subscribe([&](const std::string& tab) { clicked.push_back(tab); });
    player.Wait(0.1);
    player.Tap(made.buttons[1]->Owner());
    EXPECT_THAT(clicked, ElementsAre("MainWindow"));

    // A tab stays selected if the screen is hidden and shown again.
    made.buttons[1]->SetSelected(true);
    for (const bool isSeen : {false, true}) {
        screen.SetActive(isSeen);
        player.Wait(1);
    }
    EXPECT_TRUE(made.buttons[1]->Owner().Find("Open")->IsActive());
    EXPECT_FALSE(made.buttons[0]->Owner().Find("Open")->IsActive());
}

TEST(NavigationBarTabsTest, TabsAndBadgesReportOnlyChanges) {
    NavigationBarTabState tabs;
    NavigationBarBadges badges;
    std::vector<std::string> told;
    const auto note = [&](const std::string& tab) { told.push_back(tab); };
    const auto hearing = tabs.OpenTabChanged.Subscribe(note);
    const auto hearingBadges = badges.BadgeChanged.Subscribe(note);
    tabs.SetOpenTab("a");
    tabs.SetOpenTab("a");
    tabs.ClearOpenTab("b");
    tabs.ClearOpenTab("a");
    badges.SetBadge("c", true);
    badges.SetBadge("c", true);
    badges.SetBadge("", true);
    EXPECT_THAT(told, ElementsAre("a", "", "c"));
}

}
}
