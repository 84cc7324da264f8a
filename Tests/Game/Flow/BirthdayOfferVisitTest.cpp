#include <gtest/gtest.h>

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferContents.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferRewardProcessor.h"
#include "Game/Services/Interface/Offers/IBirthdayOfferService.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Windows::GameWindowsNames::BirthdayOfferPopup;
using Services::Windows::WindowsNames::GameplayWindow;

struct June : Services::Time::IServerTimeProvider {
    std::optional<Engine::UtcTime> SyncedUtcTime() const override {
        using namespace std::chrono;
        return sys_days(2027y / 6 / 2) + hours(12);
    }
    Engine::Task<bool> UpdateServerTimeOrReturnAsync(Engine::CancellationToken) override { co_return true; }
    Engine::Task<> ForceUpdateServerTimeAsync(Engine::CancellationToken) override { co_return; }
};

// The popup opens even if its pictures have not been downloaded yet.
TEST(BirthdayOfferVisitTest, ThePopupOpensByItselfInJuneAndTheOfferEndsWithAPurchase) {
    Phone phone([](Engine::Container& container) { Register<June, Services::Time::IServerTimeProvider>(container); });
    phone.opensPopups = true;
    phone.SavePlayerWithWonLevels(25);
    const auto comeHome = [&] {
        phone.Close();
        phone.Start();
        phone.WaitUntil([&] { return phone.IsOpen(Services::Windows::WindowsNames::MainWindow); });
        phone.Wait(8);
    };
    comeHome();
    phone.WaitUntil([&] { return phone.IsOpen(BirthdayOfferPopup); });
    phone.Wait(1);
    EXPECT_EQ(phone.TextOf("Amount"), "15\u00a0000");
    phone.Press("Close");
    phone.WaitUntil([&] { return !phone.IsOpen(BirthdayOfferPopup); });

    comeHome();
    EXPECT_FALSE(phone.IsOpen(BirthdayOfferPopup)) << "the popup opens by itself only once";
    using LiveOps::BirthdayOffer::BirthdayOfferSkin;
    const auto download = phone.Get<Velmora::Assets::AssetsLoaderService>().DownloadAsync(
        Velmora::Assets::FeatureVariantReference<BirthdayOfferSkin>("cake"));
    phone.WaitUntil([&] { return download.IsDone(); });
    phone.RunInBackground(
        phone.Get<Services::Offers::IBirthdayOfferService>().TryShowBirthdayOfferPopupAsync("widget", true));
    phone.WaitUntil([&] { return phone.IsOpen(BirthdayOfferPopup); });
    phone.Wait(1);
    EXPECT_TRUE(phone.IsShown("Illustration") && phone.IsShown("Header")) << "the popup shows the downloaded pictures";
    phone.Get<LiveOps::BirthdayOffer::BirthdayOfferRewardProcessor>().GiveReward("bd_offer", "widget", false);
    phone.Get<Services::Purchases::IPurchaseOrchestrator>().OnPurchaseCompleted.Fire("bd_offer", true);
    phone.WaitUntil([&] { return !phone.IsOpen(BirthdayOfferPopup); });
    phone.RunInBackground(
        phone.Get<Services::Offers::IBirthdayOfferService>().TryShowBirthdayOfferPopupAsync("widget", true));
    phone.Wait(3);
    EXPECT_FALSE(phone.IsOpen(BirthdayOfferPopup)) << "a bought offer does not open again";
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

}
}
