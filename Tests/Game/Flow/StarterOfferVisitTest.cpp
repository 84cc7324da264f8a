#include <gtest/gtest.h>

#include "Game/Services/Player/Inventory/InventoryElements.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Services/Trade/Purchases/Contents/IPurchaseRewardProcessor.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Windows::GameWindowsNames::StarterOfferPopup;
using Services::Windows::WindowsNames::GameplayWindow;

// A store that completes each purchase at once, and gives the same rewards as the real one.
struct Store : Services::Purchases::ClosedStore, Engine::ServiceUser {
    explicit Store(Engine::Container& services) : ServiceUser(services) { isOpen = true; }
    Engine::Task<bool> PurchaseItem(std::string productId, std::string placement, std::string provider) override {
        using namespace Services::Purchases;
        Get<CompositePurchaseRewardProcessor>().GiveReward(GetFullProductId(productId), placement, false);
        return ClosedStore::PurchaseItem(productId, placement, provider);
    }
};

TEST(StarterOfferVisitTest, ThePopupOpensOnceASessionUntilTheOfferIsBought) {
    Phone phone(
        [](Engine::Container& container) { Register<Store, Services::Purchases::IPurchaseOrchestrator>(container); });
    phone.opensPopups = true;
    phone.SavePlayerWithWonLevels(12);
    phone.Start();
    phone.WaitUntil([&] { return phone.IsOpen(StarterOfferPopup); });
    phone.Wait(2);
    EXPECT_TRUE(phone.IsShown("Buy"));
    phone.Press("Close");
    phone.WaitUntil([&] { return !phone.IsOpen(StarterOfferPopup); });
    phone.Wait(6);
    EXPECT_FALSE(phone.IsOpen(StarterOfferPopup));

    phone.Kill();
    phone.Start();
    phone.WaitUntil([&] { return phone.IsOpen(StarterOfferPopup); });
    phone.Wait(2);
    const auto coins = [&] {
        return phone.Get<Services::Inventory::InventoryService>().Get(Services::Inventory::InventoryElements::Coins).count;
    };
    const int32_t before = coins();
    phone.Press("Buy");
    phone.WaitUntil([&] { return !phone.IsOpen(StarterOfferPopup); });
    phone.Wait(3);
    EXPECT_EQ(coins(), before + 3000);
    phone.Get<Services::Saves::UserDataService>().SavePlayerData();
    phone.Wait(3);

    phone.Kill();
    phone.Start();
    phone.WaitUntil([&] { return phone.IsOpen(Services::Windows::WindowsNames::MainWindow); });
    phone.Wait(10);
    EXPECT_FALSE(phone.IsOpen(StarterOfferPopup)) << "the offer was bought";
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

}
}
