#include <gtest/gtest.h>

#include <random>

#include "Game/LiveOps/PiggyBank/PiggyBankRewardProcessor.h"
#include "Game/LiveOps/PiggyBank/PiggyBankWidget.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::PiggyBank {
namespace {

using namespace std::chrono_literals;
using enum OfferActivationResult;
using namespace Services::Windows;

constexpr UtcTime Monday = std::chrono::sys_days(std::chrono::January / 5 / 2026);

struct PiggyPlayer : TestPlayer {
    explicit PiggyPlayer(UtcTime now = Monday, const Saves::UserData& saved = {}) {
        clock.SetUtcNow(now);
        Data().userProgress.currentLevel = 20;
        Data().piggyBankData = saved.piggyBankData;
        Data().startedPurchases = saved.startedPurchases;
    }

    Saves::UserData& Data() { return Get<Saves::UserDataService>().Data(); }
    int32_t& Purse() { return Data().userProgress.coinsCount; }
    int32_t Coins() { return Data().piggyBankData.earnedCoins; }
    PiggyBankService& Bank() { return Get<PiggyBankService>(); }
    OfferActivationResult Visit(UtcTime now) {
        clock.SetUtcNow(now);
        return Get<PiggyBankLifecycleController>().TryActivate();
    }
    void WinLevels(int count) {
        for (int i = 0; i < count; ++i) Bank().ApplyCoinsProgress(Bank().GetCurrentOfferTypeConfig()->piggyCoinsPerLevel);
    }
    void SwitchOn() {
        const auto& config = Get<Configuration::LiveOpsConfig>();
        Get<Services::LiveOps::LiveOpsService>().BootAsync(config, {&Bank()}).Take();
    }
    void AskStore() { Get<PiggyBankRewardProcessor>().OnPurchaseStarted("piggybank"); }
    int32_t Deliver() {
        const int32_t before = Purse();
        Get<PiggyBankRewardProcessor>().GiveReward("com.velmoragames.quillbrook.piggybank", "main", false);
        Get<Services::Purchases::IPurchaseOrchestrator>().OnPurchaseCompleted.Fire("piggybank", true);
        return Purse() - before;
    }
};

TEST(PiggyBankTest, TheSecondBankOfTheWeekStartsWithTheCoinsOfTheFirst) {
    PiggyPlayer player;
    EXPECT_FALSE(player.Bank().HasActiveOfferShow());
    EXPECT_EQ(player.Visit(Monday), NewShow);
    EXPECT_EQ(player.Visit(Monday + 1h), Continued);
    player.WinLevels(12);
    EXPECT_TRUE(player.Bank().IsPurchaseAvailable());
    EXPECT_EQ(player.Deliver(), 4800);
    EXPECT_FALSE(player.Bank().HasActiveOfferShow());

    EXPECT_EQ(player.Visit(Monday + 2h), NewShow);
    EXPECT_TRUE(player.Bank().IsCurrentOfferRoyal());
    player.WinLevels(8);
    EXPECT_EQ(player.Deliver(), 8800);
    EXPECT_EQ(player.Visit(Monday + 3h), NotActive) << "the limit is two banks a week";

    EXPECT_EQ(player.Visit(Monday + 120h), NotActive) << "there is no bank on Saturday";
    EXPECT_EQ(player.Visit(Monday + 168h), NewShow);
    EXPECT_FALSE(player.Bank().IsCurrentOfferRoyal());
    EXPECT_EQ(player.Coins(), 0);
}

TEST(PiggyBankTest, ThePopupOpensByItselfIfTheBankIsNewOrCanBeBoughtOrIsFull) {
    PiggyPlayer player;
    player.SwitchOn();
    const auto comes = [&] { return player.Bank().CanShowPopupAsync(false).Take(); };
    const auto close = [&](std::string placement) {
        const auto showing = player.Bank().TryShowPiggyBankPopupAsync(std::move(placement));
        player.Wait(0.6);
        if (player.IsOpen(GameWindowsNames::PiggyBankInfoPopup)) player.Press("Screen");
        player.Press("Close");
        EXPECT_TRUE(showing.IsDone());
    };
    EXPECT_TRUE(comes());
    close("main");
    EXPECT_FALSE(comes());
    player.WinLevels(9);
    EXPECT_FALSE(comes());
    player.WinLevels(1);
    EXPECT_TRUE(comes()) << "the bank can be bought";
    close("main");
    EXPECT_FALSE(comes());
    player.WinLevels(9);
    EXPECT_TRUE(comes()) << "the bank is full";
    EXPECT_EQ(player.Coins(), 6000) << "the maximum";
}

TEST(PiggyBankTest, ALateOrderGivesTheCoinsOfTheOldBankAndKeepsTheNewOne) {
    PiggyPlayer player;
    player.Visit(Monday);
    player.WinLevels(32);
    player.Deliver();
    player.Visit(Monday);
    player.WinLevels(10);
    EXPECT_EQ(player.Coins(), 11000);

    player.AskStore();
    PiggyPlayer later(Monday, player.Data());
    EXPECT_EQ(later.Visit(Monday + 170h), NewShow);
    EXPECT_FALSE(later.Bank().IsCurrentOfferRoyal());
    later.WinLevels(1);
    EXPECT_EQ(later.Deliver(), 11000);
    EXPECT_TRUE(later.Bank().HasActiveOfferShow());
    EXPECT_EQ(later.Coins(), 400);
    EXPECT_EQ(later.Deliver(), 4000) << "the smallest number of coins that can be bought";
}

TEST(PiggyBankTest, EveryPurchaseGivesTheCoinsThatWereShown) {
    std::minstd_rand random(7);
    const auto chance = [&](unsigned percent) { return random() % 100 < percent; };
    auto player = std::make_unique<PiggyPlayer>();
    UtcTime now = Monday;
    std::optional<int32_t> ordered;
    int32_t deliveries = 0;
    for (int step = 0; step < 800; ++step) {
        now += std::chrono::hours(random() % 30);
        if (chance(10)) player = std::make_unique<PiggyPlayer>(now, player->Data());
        player->Visit(now);
        if (player->Bank().HasActiveOfferShow()) player->WinLevels(static_cast<int>(random() % 12));
        if (ordered && chance(20)) {
            EXPECT_EQ(player->Deliver(), *std::exchange(ordered, {})) << "step " << step;
            ++deliveries;
        } else if (ordered && chance(10)) {
            ordered.reset();  // cancelled
        } else if (!ordered && player->Bank().HasActiveOfferShow() && player->Bank().IsPurchaseAvailable() && chance(50)) {
            player->AskStore();
            ordered = player->Coins();
        }
    }
    EXPECT_GT(deliveries, 20);
}

TEST(PiggyBankTest, TheBuyerGetsTheCoinsEvenIfTheConfigurationNoLongerHasTheBank) {
    PiggyPlayer player;
    player.Visit(Monday);
    player.WinLevels(24);
    player.Get<Configuration::PiggyBankConfig>().piggyTypes.clear();
    EXPECT_EQ(player.Deliver(), 6000);
}

TEST(PiggyBankTest, CheatsFillTheBank) {
    PiggyPlayer player;
    player.SwitchOn();
    Testers::Tester tester(player.stage->Services());
    for (const auto& cheat : Testers::PiggyBankCheats().cheats) cheat.run(tester);
    EXPECT_EQ(player.Coins(), 6000);
    EXPECT_EQ(player.Get<Services::Widgets::WidgetStateWatcher>().TryGet("piggy_bank")->progress01, 1);
}

TEST(PiggyBankTest, TheButtonAppearsAnewOnceWhenALanguageChangesItsAnimal) {
    PiggyPlayer player;
    player.SwitchOn();
    player.Get<PiggyBankWidget>().RefreshWidget();
    int32_t times = 0;
    const auto shown = player.Get<Services::Widgets::WidgetStateWatcher>().Subscribe(
        "piggy_bank", [&](const auto& state) { times += state.hasStartAnimation; }, false);
    player.Get<Engine::Texts>().SetLanguage("tr", {});
    player.Get<Services::Localization::ILocalizationManager>().OnLocaleChanged.Fire("tr");
    EXPECT_EQ(times, 1);
    player.Get<PiggyBankWidget>().RefreshWidget();
    EXPECT_EQ(times, 1);
}

TEST(PiggyBankTest, TheEndOfTheOfferClosesItsPopupAndTheInfoPopup) {
    PiggyPlayer player;
    player.SwitchOn();
    player.clock.SetUtcNow(Monday + 120h - 2s);
    const auto showing = player.Bank().TryShowPiggyBankPopupAsync("main");
    player.Wait(0.6);
    EXPECT_TRUE(player.IsOpen(GameWindowsNames::PiggyBankInfoPopup));
    player.Wait(3);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::PiggyBankInfoPopup));
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::PiggyBankPopup));
    EXPECT_TRUE(showing.IsDone());
}

}
}
