#include <gtest/gtest.h>

#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Login/LoginFlowService.h"
#include "Tests/Game/CloudSave/HeadlessPhone.h"
#include "Tests/Game/Flow/Shopper.h"

namespace Game {
namespace {

using Services::CloudSave::CloudSaveService;
using Services::Windows::GameWindowsNames::CloudSaveConflictPopup;

// Starts the application, and restarts it each time it quits to load the game from the cloud.
void GoOn(Shopper& phone) {
    phone.Start();
    for (int starts = 0; starts < 4; ++starts) {
        phone.WaitUntil([&] {
            if (phone.IsOpen(CloudSaveConflictPopup)) phone.Press("Cloud/Keep");
            return phone.Application().HasQuit() || phone.Get<CloudSaveService>().IsSyncing();
        });
        if (phone.Application().HasQuit()) {
            phone.Start();
            continue;
        }
        phone.WaitForShops();
        phone.Wait(20);  // until the orders of the web shop have arrived
        if (!phone.Application().HasQuit()) return;
        phone.Start();
    }
    FAIL() << "the application quit after each of 4 starts";
}

void SignIn(Shopper& phone) {
    auto signingIn =
        phone.Get<Services::Login::LoginFlowService>().SignInWithSocialAsync(Velmora::Login::GoogleAdapterId, {});
    phone.WaitUntil(
        [&] { return signingIn.IsDone() || phone.IsOpen(CloudSaveConflictPopup) || phone.Application().HasQuit(); });
    phone.RunInBackground(std::move(signingIn));
}

void WaitUntilSynced(Shopper& phone) {
    phone.Wait(5);
    phone.WaitUntil([&] { return phone.Get<CloudSaveService>().SyncPoint() > 0; }, 90);
}

TEST(PurchaseTransferTest, EachPhoneOfAPlayerHasEachPurchaseOnce) {
    Services::SharedBackend cloud;
    Shopper first, second, third;
    for (Shopper* phone : {&first, &second, &third}) phone->backend = cloud.Url();

    GoOn(first);
    first.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 40;
    int32_t coins = first.Coins() + Shopper::StoreCoins + Shopper::WebCoins;
    first.BuyInStore();
    first.BuyOnTheWeb();
    first.WaitUntil([&] { return first.Coins() == coins; });
    SignIn(first);
    WaitUntilSynced(first);
    first.Close();

    GoOn(second);
    second.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 7;
    const int32_t other = second.Coins() + Shopper::StoreCoins + Shopper::WebCoins;
    second.BuyInStore();
    second.BuyOnTheWeb();
    second.WaitUntil([&] { return second.Coins() == other; });
    second.Wait(5);
    SignIn(second);
    second.WaitUntil([&] {
        if (second.IsOpen(CloudSaveConflictPopup)) second.Press("Cloud/Keep");
        return second.Application().HasQuit();
    });
    GoOn(second);
    coins += Shopper::StoreCoins + Shopper::WebCoins;
    EXPECT_EQ(second.Coins(), coins);
    WaitUntilSynced(second);
    second.Wait(30);
    second.Close();

    GoOn(third);
    SignIn(third);
    third.WaitUntil([&] { return third.Application().HasQuit(); });
    GoOn(third);
    EXPECT_EQ(third.Coins(), coins);
    third.Close();

    GoOn(first);
    EXPECT_EQ(first.Coins(), coins);
}

TEST(PurchaseTransferTest, APurchaseInTheRejectedGameIsAddedToTheKeptOne) {
    Services::SharedBackend cloud;
    Shopper first, second;
    for (Shopper* phone : {&first, &second}) phone->backend = cloud.Url();

    GoOn(first);
    first.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 40;
    SignIn(first);
    WaitUntilSynced(first);
    const int32_t coins = first.Coins() + Shopper::StoreCoins;
    const int uploads = cloud.CallsTo("api/user-progress/update");
    first.BuyInStore();
    first.WaitUntil([&] { return cloud.CallsTo("api/user-progress/update") > uploads; });
    first.Kill();  // while the coins are flying to their counter

    GoOn(second);
    second.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 7;
    const int32_t other = second.Coins() + Shopper::StoreCoins;
    SignIn(second);
    second.Wait(1);
    EXPECT_EQ(second.TextOf("Cloud/Purse/Coins"), std::to_string(coins));
    second.WaitUntil([&] {
        if (second.IsOpen(CloudSaveConflictPopup)) second.Press("Device/Keep");
        return second.Get<CloudSaveService>().IsSyncing();
    });
    second.Kill();
    GoOn(second);
    EXPECT_EQ(second.Coins(), other);
    second.Close();

    GoOn(first);
    EXPECT_EQ(first.Coins(), other);
}

}
}
