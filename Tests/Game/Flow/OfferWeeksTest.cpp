#include <gtest/gtest.h>

#include <random>

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLifecycleController.h"
#include "Game/LiveOps/DecoyOffer/DecoyOfferLifecycleController.h"
#include "Game/LiveOps/StarterOffer/StarterOfferService.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Player/Inventory/InventoryElements.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Services/Trade/Purchases/Contents/IPurchaseRewardProcessor.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Services/Trade/Purchases/Orders/IAPTransactionsRepository.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace std::chrono;
using namespace Services::Purchases;
using Engine::Task;
using Services::Rewards::RewardType;

constexpr const char* Products[] = {"starterpack", "piggybank", "bd_offer", "decoypack3"};

struct Order {
    int id;
    std::string productId;
    int32_t coins;  // shown to the player when they began to buy
};
struct Account {
    std::mt19937 random{5};
    std::optional<Order> asked;  // the store waits for the player's confirmation
    std::vector<Order> orders;   // paid, but not delivered yet; kept while the game restarts
    int lastOrder = 0;
    int32_t coins = 0;  // expected balance
    int given = 0;
    std::map<std::string, int> sold;
    int paid = 0;
    int killedWhileAsked = 0;

    void Pay() {
        ++paid;
        ++sold[asked->productId];
        orders.push_back(*std::exchange(asked, {}));
    }
};

// A store that delivers an order at once, later, or after a restart of the game.
class SlowStore : public IPurchaseOrchestrator, Engine::ServiceUser {
public:
    SlowStore(Engine::Container& services, Account& account)
        : ServiceUser(services), m_account(account), m_work(Get<Engine::Frame>().Errors()) {}

    void Initialize() override {
        if (m_account.random() % 2) m_work.Run(DeliverAll());
    }
    Task<> SyncNoAdsState() override { co_return; }
    Task<> Restore() override { co_return; }

    Task<bool> PurchaseItem(std::string productId, std::string, std::string) override {
        if (m_account.asked) co_return false;
        if (std::ranges::find(m_account.orders, productId, &Order::productId) != m_account.orders.end()) {
            const StoreProduct product{.id = GetFullProductId(productId)};
            Get<IIAPPurchasesNotifier>().FiredPurchaseFail.Fire(&product, "DuplicateTransaction");
            co_return false;
        }
        int32_t coins = 0;
        for (const auto& reward : Get<IPackContentProvider>().GetPackContent(productId)) {
            if (reward.type == RewardType::Coins) coins += reward.amount;
        }
        m_account.asked = {++m_account.lastOrder, productId, coins};
        co_await Get<Engine::Frame>().Seconds(1 + m_account.random() % 5);
        m_account.Pay();
        if (m_account.random() % 2) co_return false;
        co_await Get<Engine::Frame>().Seconds(m_account.random() % 3);
        co_await DeliverAll();
        co_return true;
    }

    Task<> DeliverAll() {
        if (std::exchange(m_isDelivering, true)) co_return;
        while (!m_account.orders.empty()) {
            const Order order = m_account.orders.front();
            const std::string transaction = "order" + std::to_string(order.id);
            if (!m_transactions.IsTransactionGranted(transaction)) co_await Give(order, transaction);
            std::erase_if(m_account.orders, [&](const Order& other) { return other.id == order.id; });
            OnPurchaseCompleted.Fire(order.productId, true);
        }
        m_isDelivering = false;
    }

private:
    Task<> Give(Order order, std::string transaction) {
        const int32_t before = Coins();
        Get<CompositePurchaseRewardProcessor>().GiveReward(GetFullProductId(order.productId), "test", false);
        const int32_t given = Coins() - before;
        // While an order is late, the player may try to buy the piggy bank again. The late order then gives what the
        // bank contained at the latest attempt, which may be more than at first.
        EXPECT_TRUE(given == order.coins || (order.productId == "piggybank" && given > order.coins))
            << order.productId << " showed " << order.coins << " coins and gave " << given;
        co_await Get<Services::Saves::UserDataService>().SavePlayerDataAsync();
        m_transactions.MarkTransactionGranted(transaction);
        m_account.coins += given;
        ++m_account.given;
    }
    int32_t Coins() {
        return Get<Services::Inventory::InventoryService>().Get(Services::Inventory::InventoryElements::Coins).count;
    }

    Account& m_account;
    IAPTransactionsRepository& m_transactions = Get();
    bool m_isDelivering = false;
    Engine::TaskScope m_work;
};

// Simulates weeks of a player who buys often and whose game is often killed, also while the store asks for
// confirmation.
TEST(OfferWeeksTest, EachPaidOrderIsGivenExactlyOnce) {
    Account account;
    Engine::Ticks shift = sys_days(2027y / 6 / 1) - sys_days(2026y / 1 / 5);  // 1 June, when the birthday offer begins
    Phone phone([&](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container,
                                              [&shift](Services::Time::TestServerTime& time) { time.shift = shift; });
        container.Single<SlowStore>([&account](Engine::Container& c) { return std::make_unique<SlowStore>(c, account); })
            .As<IPurchaseOrchestrator>();
    });
    const auto coins = [&] {
        return phone.Get<Services::Inventory::InventoryService>().Get(Services::Inventory::InventoryElements::Coins).count;
    };
    const auto comeHome = [&] {
        phone.Start();
        phone.WaitUntil([&] { return phone.IsOpen(Services::Windows::WindowsNames::MainWindow); });
        phone.Wait(1);
    };
    phone.SavePlayerWithWonLevels(30);
    comeHome();
    account.coins = coins();

    std::mt19937 random(7);
    // Buys the available offer that was bought least often.
    const auto buy = [&] {
        using namespace LiveOps;
        auto& bank = phone.Get<Services::Offers::IPiggyBankService>();
        auto& starter = phone.Get<StarterOffer::StarterOfferService>();
        std::multimap<int, std::function<void()>> offers;
        const auto ask = [&](const char* product, GameplayOfferNotifier& offer) {
            offers.emplace(account.sold[product], [&offer] { offer.PurchaseRequested.Fire("test"); });
        };
        if (starter.HasActiveOfferShow()) ask("starterpack", starter.Notifier());
        if (bank.HasActiveOfferShow() && bank.IsPurchaseAvailable()) {
            ask("piggybank", phone.Get<Services::Offers::IPiggyBankOnRevive>().Notifier());
        }
        if (phone.Get<BirthdayOffer::BirthdayOfferLifecycleController>().HasActiveOfferShow()) {
            ask("bd_offer", phone.Get<Services::Offers::IBirthdayOfferOnRevive>().Notifier());
        }
        if (phone.Get<DecoyOffer::DecoyOfferLifecycleController>().HasActiveOfferShow()) {
            offers.emplace(account.sold["decoypack3"], [&] {
                auto& packs = phone.Get<DecoyOffer::DecoyOfferLifecycleController>().Purchases();
                phone.RunInBackground(packs.PurchaseProduct("decoypack3", "test"));
            });
        }
        if (!offers.empty()) offers.begin()->second();
    };
    const auto hasSeenAll = [&] {
        return account.killedWhileAsked > 1 &&
               std::ranges::all_of(Products, [&](const char* product) { return account.sold[product] > 0; });
    };
    // Buys the birthday offer and the starter offer first, because they may not be available later.
    for (int i = 0; i < 2; ++i) {
        buy();
        phone.Wait(8);
    }
    // Takes at least 200 steps. Goes on until the rare cases have occurred, but stops after 2000 steps.
    for (int step = 0; step < (hasSeenAll() ? 200 : 2000) && !testing::Test::HasFailure(); ++step) {
        switch (random() % 8) {
            case 0:
            case 1:
                shift += hours(2 + random() % 12);
                phone.Get<Services::Time::TestServerTime>().shift = shift;
                phone.Get<Services::Widgets::MainWidgetsOrchestrator>().RefreshAll();
                break;
            case 2:
            case 3:
                phone.Get<Services::Offers::IPiggyBankService>().ApplyCoinsProgress(2500);
                break;
            case 4:
                if (random() % 2) {
                    buy();
                    phone.WaitUntil([&, tries = 0]() mutable { return account.asked || ++tries > 20; });
                }
                // Lets the game save the content that the player saw. A real player never confirms faster than that.
                if (account.asked) {
                    phone.Wait(0.3);
                    phone.Get<Engine::Worker>().Finish();
                }
                phone.Kill();
                if (account.asked && ++account.killedWhileAsked % 2) account.Pay();
                account.asked.reset();
                comeHome();
                break;
            default:
                buy();
        }
        phone.Wait(0.02 * static_cast<double>(random() % 200));
        EXPECT_EQ(coins(), account.coins) << "step " << step;
    }
    phone.WaitFor(Services::Windows::WindowsNames::MainWindow);
    phone.WaitUntil([&] { return !account.asked; });
    phone.RunInBackground(phone.Get<SlowStore>().DeliverAll());
    phone.WaitUntil([&] { return account.orders.empty(); });
    phone.Wait(1);
    EXPECT_EQ(coins(), account.coins);
    EXPECT_EQ(account.given, account.paid);
    EXPECT_TRUE(hasSeenAll());
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

}
}
