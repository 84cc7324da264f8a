#include <gtest/gtest.h>

#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"
#include "Game/Services/Levels/Progress/LevelProgressData.h"
#include "Game/Services/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Purchases/GivenOrders.h"
#include "Game/Services/RewardsBuffer/PendingRewards.h"
#include "Game/Services/Storage/FileStorage.h"
#include "Game/Session/PlayedLevel.h"
#include "Modules/FileStorage/FileStorageService.h"
#include "Platform/Backend/Accounts.h"
#include "Platform/Store/StoreStandIn.h"
#include "Tests/Game/Flow/EveryKill.h"
#include "Tests/Game/Flow/Shopper.h"
#include "Tests/Modules/Logging/LogRecorder.h"

// Whoever ends the game between any two changes of the disk finds all that was paid for, and has paid for it.
namespace Game {
namespace {

using Services::Windows::WindowsNames::GameplayWindow;

// The records that a kill has left, as the next start reads them.
struct LeftRecords {
    LeftRecords(Phone& phone, const EveryKill::Moment& moment)
        : m_storage(m_folder.Path(), m_files, m_log, phone.Get<Engine::Crypto::JsonAesCbcHmacCrypto>()) {
        moment.PutInto(m_folder.Path());
    }
    template <class T>
    T Read(const std::string& key) {
        auto reading = m_storage.ReadAsync<T>(key, Services::Storage::FormatType::EncryptedJson);
        m_worker.Finish();
        return reading.Take().data.value_or(T());
    }
    // Orders that the store will bring again.
    std::vector<std::string> OrdersOfStore() {
        std::vector<std::string> orders;
        const Platform::StoreStandIn store(m_frame, m_folder / "Store.json");
        for (const auto& order : store.GetPurchases()) orders.push_back(order.transactionId);
        return orders;
    }
    // Those of which the backend will tell.
    std::vector<std::string> OrdersOfWebShop() {
        std::vector<std::string> orders;
        Platform::Backend::Accounts accounts(m_folder / "Backend/accounts.json");
        const auto* player = accounts.Find(1);
        if (!player) return orders;
        for (const auto& order : player->orders) {
            if (order.IsPaid() && !order.isGiven) orders.push_back("ac_" + std::to_string(order.id));
        }
        return orders;
    }

private:
    Engine::TemporaryFolder m_folder;
    Velmora::Logging::LogRecorder m_log;
    Engine::ManualClock m_clock;
    Engine::ErrorReporter m_errors{[](std::exception_ptr) {}};
    Engine::Frame m_frame{m_clock, m_errors};
    Engine::Worker m_worker{m_frame};
    Velmora::FileStorage::FileStorageService m_files{m_worker};
    Services::Storage::FileStorage m_storage;
};

// What a player has, and what a level has got for it.
std::string Describe(const Services::Saves::UserData& player, const Services::Levels::Progress::LevelProgressData& level) {
    const auto& progress = player.userProgress;
    const auto& state = level.levelProgress;
    int jokers = 0;
    for (const auto& card : state.allCards.value_or(std::vector<Core::Levels::CardSaveDto>())) {
        jokers += card.cardType == Core::CardType::Joker;
    }
    return "coins " + std::to_string(progress.coinsCount) + ", undos " + std::to_string(progress.boosterUndoCount) +
           ", jokers " + std::to_string(progress.boosterWildJokerCount) + " | level " + std::to_string(state.levelId) +
           ", moves left " + std::to_string(state.currentSteps) + ", turns " + std::to_string(state.paidRestoreCount) +
           ", jokers " + std::to_string(jokers);
}

TEST(EveryKillTest, WhatIsPaidForInALevelIsThereAndPaidFor) {
    Phone phone;
    phone.Start();
    phone.WaitFor(GameplayWindow);
    phone.SkipTutorials();
    auto* save = &phone.Get<Services::Saves::UserDataService>().Data();
    save->userProgress.boosterUndoCount = save->userProgress.boosterWildJokerCount = 2;
    save->userProgress.coinsCount = 5000;
    phone.Get<Services::Saves::UserDataService>().SavePlayerData();
    phone.Wait(0.5);
    phone.level = 7;
    phone.Start();
    phone.WaitFor(GameplayWindow);
    phone.Wait(3);
    save = &phone.Get<Services::Saves::UserDataService>().Data();
    const auto& board = phone.Get<Session::LevelOnTable>().level->Board().View();

    // All that was true at the end of a frame, in its order.
    std::vector<std::string> ledger;
    std::atomic<size_t> now = 0;
    const auto live = [&](double seconds) {
        for (double time = 0; time < seconds; time += 1.0 / 60) {
            phone.Wait(1.0 / 60);
            ledger.push_back(Describe(*save, phone.Get<Services::Levels::Progress::LevelSaveProgressService>().Data()));
            now = ledger.size();
        }
    };
    live(1.0 / 60);
    EveryKill kills(phone.Folder(), [&]() -> size_t { return now; });
    // The stock is turned over three times: for nothing, and then for coins.
    for (int turns = 0; turns < 3;) {
        turns += board.stock->IsShowingRestore();
        const auto place = board.camera->ToScreen(board.stock->stockCards->WorldPosition());
        phone.Application().touches.Down(0, place);
        live(0.1);
        phone.Application().touches.Up(0, place);
        live(0.5);
    }
    const auto draw = [&] {
        const auto place = board.camera->ToScreen(board.stock->stockCards->WorldPosition());
        phone.Application().touches.Down(0, place);
        live(0.1);
        phone.Application().touches.Up(0, place);
        live(0.5);
    };
    draw();
    phone.Press("Undo");
    live(1);
    phone.Press("WildJoker");
    live(0.5);
    phone.Press("Stacks/StackButton");
    live(2);

    const auto moments = kills.Take();
    std::cout << moments.size() << "\n";
    for (const auto& moment : moments) {
        LeftRecords left(phone, moment);
        const auto found = Describe(left.Read<Services::Saves::UserData>("playerSaveData2"),
                                    left.Read<Services::Levels::Progress::LevelProgressData>("playerLevelProgress2"));
        EXPECT_TRUE(std::ranges::count(ledger, found)) << moment.place << " " << found;
    }
    for (auto& l : ledger) {
        static std::string last;
        if (l != last) std::cout << l << "\n";
        last = l;
    }
}

// The player's own account of it: so many coins at the beginning, and what was in each order that was paid for.
TEST(EveryKillTest, WhatIsBoughtIsGivenOnceOrStillToCome) {
    Shopper player;
    player.Start();
    player.WinLevel();
    player.LeaveLevel();
    player.WaitFor(Services::Windows::WindowsNames::MainWindow);
    player.WaitForShops();
    player.Wait(3);
    const int32_t coins = player.Coins();
    player.Wait(1);
    EveryKill kills(player.Folder(), [] { return 0; });
    player.BuyInStore();
    player.BuyOnTheWeb();
    player.WaitUntil([&] { return player.Coins() == coins + Shopper::StoreCoins + Shopper::WebCoins; });
    player.BuyInStore();
    player.Wait(20);

    std::set<std::string> paid;
    const auto moments = kills.Take();
    std::cout << moments.size() << "\n";
    for (const auto& moment : moments) {
        LeftRecords left(player, moment);
        const auto save = left.Read<Services::Saves::UserData>("playerSaveData2");
        int32_t owned = save.userProgress.coinsCount;
        for (const auto& award : save.pendingCoinAwards.awards) owned += award.amount;

        int32_t expected = coins;
        std::set<std::string> known;
        for (const auto& order : left.Read<Services::Purchases::GivenOrdersData>("givenOrders").orders) {
            expected += order.id.starts_with("ac_") ? Shopper::WebCoins : Shopper::StoreCoins;
            known.insert(order.id);
        }
        EXPECT_EQ(owned, expected);
        for (const auto& orders : {left.OrdersOfStore(), left.OrdersOfWebShop()}) {
            paid.insert(orders.begin(), orders.end());
            known.insert(orders.begin(), orders.end());
        }
        EXPECT_TRUE(std::ranges::includes(known, paid)) << "an order is lost";
    }
    EXPECT_EQ(paid.size(), 3u);
}

}
}
