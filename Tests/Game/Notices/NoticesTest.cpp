#include <gtest/gtest.h>

#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Interface/Popups/NoInternetPopupService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Notices {
namespace {

using namespace Services::Popups;

TEST(NoticesTest, ABubbleClosesByItselfAndCallsItsCallback) {
    TestPlayer player;
    int closed = 0;
    player.Open(GameWindowsNames::BubbleBanner,
                BubbleBannerPayload{.description = "Done", .onBubbleClosed = [&] { ++closed; }, .showDuration = 2});
    EXPECT_EQ(player.Find("Text").Get<Label>()->text, "Done");
    EXPECT_TRUE(player.IsOpen(GameWindowsNames::BubbleBanner));
    player.Wait(2);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::BubbleBanner));
    EXPECT_EQ(closed, 1);
}

TEST(NoticesTest, TheNoInternetPopupReportsEachRetry) {
    TestPlayer player;
    auto& popup = player.Get<NoInternetPopupService>();
    int retried = 0;
    const auto shown = popup.ShowAsync({.onRetry = [&] { ++retried; }});
    player.Wait(0.5);
    EXPECT_FALSE(player.Find("Close").IsActive()) << "without onClose there is no close button";
    player.Press("Retry");
    player.Press("Retry");
    EXPECT_EQ(retried, 2);
    EXPECT_TRUE(player.IsOpen(NoInternetPopupService::RegistrationId));
}

TEST(NoticesTest, TheNoInternetPopupServesOneCallerAtATime) {
    TestPlayer player;
    auto& popup = player.Get<NoInternetPopupService>();
    const auto first = popup.ShowAsync({});
    for (const double seconds : {0.0, 1.0}) {
        player.Wait(seconds);
        EXPECT_TRUE(popup.ShowAsync({}).Error()) << "the buttons of the popup only answer the first caller";
    }
    EXPECT_EQ(first.Status(), Engine::TaskStatus::Succeeded);
}

TEST(NoticesTest, TheNoInternetPopupNamesTheProblemAndMayBlockTheCoinsButton) {
    const struct {
        NoInternetPopupPayload missing;
        const char* title;
        bool canBuyCoins;
    } cases[] = {
        {{.placement = "shop"}, "No connection", true},
        {{.placement = "contact_us"}, "No connection", true},
        {{.showAsServerUnavailable = true, .placement = "settings"}, "No connection", false},
        {{.showAsNoVideo = true, .placement = "in_game"}, "No video", false},
        {{.showAsDeletionPending = true, .placement = "cloud_save"}, "Still deleting", false},
    };
    TestPlayer player;
    const auto& coinsButton = player.Get<Services::TopBar::CoinsButtonStateService>().IsActive();
    auto& popup = player.Get<NoInternetPopupService>();
    for (const auto& [missing, title, canBuyCoins] : cases) {
        SCOPED_TRACE(missing.placement);
        const auto shown = popup.ShowAsync(missing);
        player.Wait(0.5);
        EXPECT_EQ(player.Find("Ribbon").Get<Label>()->text, title);
        EXPECT_EQ(coinsButton.Value(), canBuyCoins);
        const auto closed = popup.CloseAsync();
        player.Wait(0.5);
        EXPECT_TRUE(coinsButton.Value());
    }
}

TEST(NoticesTest, TheSpinnerPopupKeepsItsProgressTextUpToDate) {
    TestPlayer player;
    int percent = 10;
    const auto shown = player.Get<LoaderWithSpinnerPopupService>().ShowAsync(
        {.progressTextProvider = [&] { return std::to_string(percent) + "%"; }});
    player.Wait(0.3);
    percent = 60;
    player.Wait(0.1);
    EXPECT_EQ(player.Find("Text").Get<Label>()->text, "60%");
}

}
}
