#include <gtest/gtest.h>

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLifecycleController.h"
#include "Game/LiveOps/DecoyOffer/DecoyOfferLifecycleController.h"
#include "Game/LiveOps/PiggyBank/PiggyBankLifecycleController.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"
#include "Game/Services/Trade/Purchases/PurchaseFlow.h"
#include "Platform/Store/StoreStandIn.h"
#include "Tests/Game/Flow/FileChangeRecorder.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace std::chrono;
using Services::Configuration::GameplayRemoteConfigs;

template <class Content>
void Spoil(Content& content) {
    content.conditions = {{Services::Conditions::ConditionType::MinLevel, 500}};
    content.rewards = {{"Coins", 1}};
}

struct Offer {
    const char* product;
    sys_days seen;                           // the day on which the player begins to buy
    sys_days paid;                           // the day on which the order arrives, during the offer's next run
    int32_t coins;                           // shown to the player
    int32_t coinsOfUnknown;                  // given if the game does not know what the player saw
    void (*change)(GameplayRemoteConfigs&);  // changes the product before the order arrives
    LiveOps::Offer& (*lifecycle)(Phone&);
};

const Offer Offers[] = {
    {"piggybank", 2027y / 3 / 1, 2027y / 3 / 8, 6000, 4000, [](GameplayRemoteConfigs&) {},
     [](Phone& phone) -> LiveOps::Offer& { return phone.Get<LiveOps::PiggyBank::PiggyBankLifecycleController>(); }},
    {"decoypack1", 2027y / 3 / 13, 2027y / 3 / 20, 4000, 1,
     [](GameplayRemoteConfigs& configs) { Spoil(configs.decoyOfferConfig.events[0].offerTypes[0].contents[0]); },
     [](Phone& phone) -> LiveOps::Offer& { return phone.Get<LiveOps::DecoyOffer::DecoyOfferLifecycleController>(); }},
    {"bd_offer", 2027y / 6 / 2, 2028y / 6 / 2, 15000, 1,
     [](GameplayRemoteConfigs& configs) { Spoil(configs.birthdayOfferConfig.editions[1].offerTypes[0].contents[0]); },
     [](Phone& phone) -> LiveOps::Offer& { return phone.Get<LiveOps::BirthdayOffer::BirthdayOfferLifecycleController>(); }},
};

// The game is killed while the store asks for confirmation. The player still confirms, but the order arrives only
// during the offer's next run. The new run must not count as bought.
TEST(LateOrderTest, AnOrderConfirmedAfterTheGameWasKilledGivesWhatThePlayerSaw) {
    Engine::Ticks shift{};
    Phone phone([&](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container,
                                              [&shift](Services::Time::TestServerTime& time) { time.shift = shift; });
    });
    const auto save = [&]() -> auto& { return phone.Get<Services::Saves::UserDataService>().Data(); };
    const auto comeHomeOn = [&](sys_days day) {
        shift = day + hours(12) - sys_days(2026y / 1 / 5);
        phone.Start();
        phone.WaitFor(Services::Windows::WindowsNames::MainWindow);
        phone.WaitUntil([&] { return phone.Get<Services::Purchases::IAPPurchaseService>().IsInitialized(); });
        phone.Wait(2);
    };
    const auto pay = [&](const std::string& product) {
        auto& coins = phone.Get<Services::Economy::CoinAwardService>();
        coins.FlushPending();
        const int32_t before = save().userProgress.coinsCount;
        static int orders = 0;
        const Platform::StoreOrder order{.transactionId = "GPA." + std::to_string(++orders),
                                         .products = {"com.velmoragames.quillbrook." + product}};
        auto& store = phone.Get<Platform::StoreStandIn>();
        store.AddOrder(order);
        store.PurchasePending.Fire(order);
        phone.Wait(1);
        coins.FlushPending();
        return save().userProgress.coinsCount - before;
    };
    phone.SavePlayerWithWonLevels(30);

    for (const Offer& offer : Offers) {
        SCOPED_TRACE(offer.product);
        comeHomeOn(offer.seen);
        phone.Get<Services::Offers::IPiggyBankService>().ApplyCoinsProgress(8000);
        std::atomic<size_t> hasAsked = 0;
        phone.Get<Platform::StoreStandIn>().sheet = [&hasAsked](const auto&) -> Engine::Task<bool> {
            hasAsked = 1;
            co_return co_await Engine::TaskSource<bool>().Wait();
        };
        FileChangeRecorder recorder(phone.Folder(), [&]() -> size_t { return hasAsked; });
        phone.Get<Services::Purchases::PurchaseFlow>().Start(offer.product, "test");
        phone.WaitUntil([&] { return phone.Get<Platform::StoreStandIn>().IsAskingPlayer(); });
        // Simulates a kill at the moment when the store begins to ask: only files that were written earlier are kept.
        auto moments = recorder.Take();
        std::erase_if(moments, [](const FileChangeRecorder::Moment& moment) { return moment.place == 1; });
        ASSERT_FALSE(moments.empty());
        phone.Close();
        fs::remove_all(phone.Folder());
        moments.back().CopyTo(phone.Folder());

        comeHomeOn(offer.paid);
        auto& lifecycle = offer.lifecycle(phone);
        EXPECT_EQ(lifecycle.EvaluateActivation(), LiveOps::OfferActivationResult::Continued);
        EXPECT_EQ(save().piggyBankData.earnedCoins, 0) << "a new week has an empty bank";
        offer.change(phone.Get<GameplayRemoteConfigs>());
        EXPECT_EQ(pay(offer.product), offer.coins);
        bool isSeen = false;
        phone.Application().world.Root().Find("Layers")->ForEach<Engine::Label>([&](const Engine::Label& label) {
            isSeen |= label.IsActive() && label.text == "x" + Services::Texts::ToGroupedString(offer.coins);
        });
        EXPECT_TRUE(isSeen) << "the screen shows the given amount";
        EXPECT_EQ(lifecycle.EvaluateActivation(), LiveOps::OfferActivationResult::Continued);

        // An order from another device: this game does not know what the player saw.
        EXPECT_EQ(pay(offer.product), offer.coinsOfUnknown);
        EXPECT_NE(lifecycle.EvaluateActivation(), LiveOps::OfferActivationResult::Continued);
        phone.Close();
    }
    EXPECT_EQ(phone.errors, std::vector<std::string>());
}

}
}
