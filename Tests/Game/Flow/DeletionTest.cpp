#include <gtest/gtest.h>

#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"
#include "Game/Services/Foundation/Deletion/UserDeletionService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Popups/NoInternetPopupService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Login/LoginService.h"
#include "Modules/Windows/StateWindows.h"
#include "Tests/Game/CloudSave/HeadlessPhone.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using namespace Services::Windows;

TEST(DeletionTest, ADeletionResetsThePlayer) {
    Phone phone;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    const auto coins = [&]() -> int32_t& {
        return phone.Get<Services::Saves::UserDataService>().Data().userProgress.coinsCount;
    };
    const int32_t before = coins();
    coins() = 12345;
    phone.Get<Services::Saves::UserDataService>().SavePlayerData();
    auto opened = phone.Get<Velmora::Windows::StateWindows>().ShowAsync(WindowsNames::DeleteMyDataPopup);
    phone.Wait(1);

    phone.Press("Delete");
    phone.Wait(4);
    EXPECT_TRUE(phone.IsShown("Deleted"));
    phone.Press("Close");  // ignored, because the button is hidden now
    phone.Wait(0.1);
    EXPECT_EQ(coins(), 12345) << "the data is deleted a little later";
    // Closing the popup does not cancel the deletion.
    phone.RunInBackground(phone.Get<Velmora::Windows::WindowsService>().CloseAsync(WindowsNames::DeleteMyDataPopup));
    phone.Wait(0.3);
    EXPECT_FALSE(phone.IsOpen(WindowsNames::DeleteMyDataPopup));
    phone.WaitUntil([&] { return phone.Application().HasQuit(); });

    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(coins(), before);
}

TEST(DeletionTest, AnOfflineDeletionReachesTheBackendAfterTheNextSignIn) {
    Services::SharedBackend cloud;
    Phone phone;
    phone.backend = cloud.Url();
    const auto isSignedIn = [&] { return phone.Get<Velmora::Login::LoginService>().IsSignedIn(); };
    const auto userId = [&] { return phone.Get<Velmora::User::UserService>().Account()->userId; };
    phone.Start();
    phone.WaitUntil(isSignedIn);
    const int32_t forgotten = userId();
    phone.Close();

    phone.backend = "http://127.0.0.1:1";
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_TRUE(fs::exists(phone.Folder() / "event_stream"));
    phone.RunInBackground(phone.Get<Services::Deletion::UserDeletionService>().Delete());
    phone.WaitUntil([&] { return phone.Application().HasQuit(); });
    phone.Close();
    EXPECT_FALSE(fs::exists(phone.Folder() / "event_stream"));
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Close();
    EXPECT_EQ(cloud.CallsTo("api/gdpr/create"), 0);

    phone.backend = cloud.Url();
    for (int start = 0; start < 2; ++start) {
        phone.Start();
        phone.WaitUntil([&] { return isSignedIn() && userId() != forgotten; });
        EXPECT_EQ(cloud.CallsTo("api/gdpr/create"), 1);
    }
}

TEST(DeletionTest, ADeletionSignsThePlayerOutOfTheSocialAccount) {
    Services::SharedBackend cloud;
    Phone phone;
    phone.backend = cloud.Url();
    phone.Start();
    phone.WaitUntil([&] { return phone.Get<Services::CloudSave::CloudSaveService>().IsSyncing(); });
    const auto way = [&] { return phone.Get<Services::Login::ISocialSignIn>().SignedInWith(); };
    phone.RunInBackground(
        phone.Get<Services::Login::ISocialSignIn>().SignInWithSocialAsync(Velmora::Login::GoogleAdapterId, {}));
    phone.WaitUntil([&] { return way().has_value(); });
    phone.RunInBackground(phone.Get<Services::Deletion::UserDeletionService>().Delete());
    phone.WaitUntil([&] { return phone.Application().HasQuit(); });

    phone.backend = "http://127.0.0.1:1";  // unreachable, so only the phone could still remember the account
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_FALSE(way());
}

TEST(DeletionTest, ASignInDuringAPendingDeletionShowsAMessageAndRequestsTheDeletionAgain) {
    Services::SharedBackend cloud;
    Phone phone;
    phone.backend = cloud.Url();
    const auto account = [&]() -> const auto& { return *phone.Get<Velmora::User::UserService>().Account(); };
    const auto signIn = [&]() -> auto& { return phone.Get<Services::Login::ISocialSignIn>(); };
    phone.Start();
    phone.WaitUntil([&] { return phone.Get<Services::CloudSave::CloudSaveService>().IsSyncing(); });
    phone.RunInBackground(signIn().SignInWithSocialAsync(Velmora::Login::GoogleAdapterId, {}));
    phone.WaitUntil([&] { return signIn().SignedInWith().has_value(); });
    const int32_t forgotten = account().userId;
    cloud.SimulateFault({.route = "gdpr", .times = 100, .status = 500});
    phone.RunInBackground(phone.Get<Services::Deletion::UserDeletionService>().Delete());
    phone.WaitUntil([&] { return phone.Application().HasQuit(); });

    phone.StartAtHome();
    phone.WaitUntil([&] { return phone.Get<Velmora::Login::LoginService>().IsSignedIn(); });
    phone.Wait(5);
    phone.Press("Settings");
    phone.Wait(1);
    const int before = cloud.CallsTo("api/gdpr/create");
    phone.Press("Ways/SignInButton");
    phone.WaitUntil([&] { return phone.IsOpen(Services::Popups::NoInternetPopupService::RegistrationId); });
    phone.Wait(1);
    EXPECT_EQ(phone.TextOf("Modal/**/Ribbon"), "Still deleting");
    EXPECT_GT(cloud.CallsTo("api/gdpr/create"), before);

    cloud.EndFaults();
    phone.Press("Retry");
    phone.WaitUntil([&] { return signIn().SignedInWith().has_value(); });
    EXPECT_NE(account().userId, forgotten);
    EXPECT_EQ(account().socialNetworks.size(), 1u);
}

TEST(DeletionTest, AFailedDeletionIsReportedAndCanBeRepeated) {
    struct Stubborn : Services::Deletion::IDeletionDataListener {
        Engine::Task<> DeleteDataAsync() override {
            throw std::runtime_error("the disk is broken");
            co_return;
        }
    };
    Phone phone(
        [](Engine::Container& container) { Register<Stubborn, Services::Deletion::IDeletionDataListener>(container); });
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    auto opened = phone.Get<Velmora::Windows::StateWindows>().ShowAsync(WindowsNames::DeleteMyDataPopup);
    phone.Wait(1);

    phone.Press("Delete");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::SomethingWentWrongPopup); });
    phone.Wait(1);
    phone.Press("Ok");
    phone.Wait(1);
    EXPECT_FALSE(phone.Application().HasQuit());
    EXPECT_TRUE(phone.IsShown("Delete")) << "the deletion can be repeated";
}

}
}
