#include <gtest/gtest.h>

#include "Game/LiveOps/DecoyOffer/DecoyOfferRewardProcessor.h"
#include "Game/Services/Interface/Offers/IDecoyOfferService.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using Services::Windows::GameWindowsNames::DecoyOfferPopup;
using Services::Windows::GameWindowsNames::EndlessTreasurePopup;
using Services::Windows::WindowsNames::GameplayWindow;
using Services::Windows::WindowsNames::MainWindow;

TEST(DecoyOfferVisitTest, ThePopupOpensByItselfOnSaturdayAndTheOfferEndsWithAPurchase) {
    Phone phone([](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container, [](Services::Time::TestServerTime& time) {
            time.shift = std::chrono::hours(5 * 24 + 12);  // Saturday noon: the phone's clock starts on a Monday
        });
    });
    phone.opensPopups = true;
    phone.SavePlayerWithWonLevels(30, [](Services::Saves::UserData& save) {
        save.starterOfferData.finishReasonType = 1;  // the starter pack was bought, so its popup stays closed
    });
    phone.Start();
    phone.WaitUntil([&] {
        if (phone.IsOpen(EndlessTreasurePopup)) phone.Press("Close");
        return phone.IsOpen(DecoyOfferPopup);
    });
    phone.Wait(1);
    phone.Press("Close");
    phone.WaitFor(MainWindow);

    const auto isOnScreen = [&] {
        const auto* state = phone.Get<Services::Widgets::WidgetStateWatcher>().TryGet("decoy_offer");
        return state && state->IsActive();
    };
    EXPECT_TRUE(isOnScreen());
    phone.RunInBackground(phone.Get<Services::Offers::IDecoyOfferService>().TryShowDecoyOfferPopupAsync("widget"));
    phone.WaitUntil([&] { return phone.IsOpen(DecoyOfferPopup); });
    phone.Get<LiveOps::DecoyOffer::DecoyOfferRewardProcessor>().GiveReward("decoypack3", "widget", false);
    phone.Get<Services::Purchases::IPurchaseOrchestrator>().OnPurchaseCompleted.Fire("decoypack3", true);
    phone.WaitFor(MainWindow);
    EXPECT_FALSE(isOnScreen());
    EXPECT_EQ(phone.Get<Services::Saves::UserDataService>().Data().decoyOfferData.showTimesCount, 1);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

}
}
