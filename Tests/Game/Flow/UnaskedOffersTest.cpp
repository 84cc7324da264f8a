#include <gtest/gtest.h>

#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Shop/PriceButton.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace std::chrono;
using namespace Services::Windows::GameWindowsNames;
using Services::Purchases::ClosedStore;

// While an offer opens on the main screen, the player keeps tapping the place where its price button appears. The price
// button of the starter offer appears over "Play".
TEST(UnaskedOffersTest, APlayerWhoKeepsTappingBuysNothing) {
    const struct {
        Velmora::Windows::WindowId popup;
        sys_days day;
        int32_t starterOfferFinishReason;
    } offers[] = {{StarterOfferPopup, 2027y / 3 / 1, 0}, {BirthdayOfferPopup, 2027y / 6 / 2, 1}};
    for (const auto& offer : offers) {
        SCOPED_TRACE(offer.popup.ToString());
        Phone phone([&](Engine::Container& container) {
            Engine::Register<ClosedStore, Services::Purchases::IPurchaseOrchestrator>(container);
            Services::Time::InstallTestServerTime(container, [&](Services::Time::TestServerTime& time) {
                time.shift = offer.day + hours(12) - sys_days(2026y / 1 / 5);
            });
        });
        phone.opensPopups = true;
        phone.SavePlayerWithWonLevels(30, [&](Services::Saves::UserData& save) {
            save.starterOfferData.finishReasonType = offer.starterOfferFinishReason;
        });
        phone.Start();
        phone.WaitUntil([&] { return phone.IsOpen(offer.popup); });
        phone.Wait(1);
        const auto* button = phone.Application().world.Root().GetInChildren<Shop::PriceButton>();
        ASSERT_TRUE(button);
        const auto price = button->Owner().Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
        phone.Kill();

        phone.Start();
        const auto tap = [&] {
            phone.Application().touches.Down(0, price);
            phone.Wait(0.05);
            phone.Application().touches.Up(0, price);
            phone.Wait(0.15);
        };
        while (!phone.IsOpen(offer.popup)) tap();
        for (int i = 0; i < 50; ++i) tap();
        EXPECT_EQ(phone.Get<ClosedStore>().lastProduct, "");
        phone.Wait(1);
        tap();
        phone.Wait(1);
        EXPECT_NE(phone.Get<ClosedStore>().lastProduct, "") << "after a pause the price can be pressed";
    }
}

}
}
