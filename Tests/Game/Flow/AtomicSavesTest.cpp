#include <gtest/gtest.h>

#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"
#include "Engine/Records/AJson.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsService.h"
#include "Game/OldTown/MetaService.h"
#include "Game/Services/Content/Levels/Progress/LevelProgressData.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsDataStorage.h"
#include "Game/Services/Foundation/Storage/FileStorage.h"
#include "Game/Services/Interface/NavigationBar/NavigationService.h"
#include "Game/Services/Trade/Purchases/Orders/GivenOrders.h"
#include "Game/Session/PlayedLevel.h"
#include "Game/Town/MetaConfiguration.h"
#include "Game/Town/MetaService.h"
#include "Game/Town/MetaStore.h"
#include "Modules/FileStorage/FileStorageService.h"
#include "Platform/Backend/Accounts.h"
#include "Platform/Store/StoreStandIn.h"
#include "Tests/Game/Flow/FileChangeRecorder.h"
#include "Tests/Game/Flow/Shopper.h"
#include "Tests/Modules/Logging/LogRecorder.h"

// These tests check the files that would be left if the game were killed at any moment. A payment must never be saved
// without its goods, nor goods without their payment.
namespace Game {
namespace {

using Services::Windows::WindowsNames::GameplayWindow;

// Reads the files of one recorded moment in the same way as the next start of the game.
struct LeftRecords {
    LeftRecords(Phone& phone, const FileChangeRecorder::Moment& moment)
        : m_storage(m_folder.Path(), m_files, m_log, phone.Get<Engine::Crypto::JsonAesCbcHmacCrypto>()) {
        moment.CopyTo(m_folder.Path());
    }
    template <class T>
    T Read(const std::string& key) {
        auto reading = m_storage.ReadAsync<T>(key, Services::Storage::FormatType::EncryptedJson);
        m_worker.Finish();
        return reading.Take().data.value_or(T());
    }
    std::vector<std::string> PendingStoreOrders() {
        std::vector<std::string> orders;
        const Platform::StoreStandIn store(m_frame, m_folder / "Store.json");
        for (const auto& order : store.GetPurchases()) orders.push_back(order.transactionId);
        return orders;
    }
    std::vector<std::string> PendingWebShopOrders() {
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

constexpr int32_t LevelInPlay = 12;

std::string Describe(const Services::Saves::UserData& player, const Services::Levels::Progress::LevelProgressData& progress,
                     const Services::RewardsBuffer::PendingRewardsData& pending) {
    const auto& level = progress.levelProgress;
    const auto cards = level.allCards.value_or(std::vector<Core::Levels::CardSaveDto>());
    const auto count = [&](Core::CardType type) {
        return std::ranges::count(cards, type, &Core::Levels::CardSaveDto::cardType);
    };
    std::ostringstream text;
    text << "level " << player.userProgress.currentLevel << ", coins " << player.userProgress.coinsCount;
    for (const auto& award : player.pendingCoinAwards.awards) text << " and " << award.amount << " on their way";
    text << ", undos " << player.userProgress.boosterUndoCount << ", jokers " << player.userProgress.boosterWildJokerCount
         << ", magnets " << player.starterBoosterData.magnetCardCount << ", hammers "
         << player.starterBoosterData.hammerCardCount << " | won " << Services::RewardsBuffer::ToLogString(pending.rewards);
    // After a win, the game ignores the saved progress of the level.
    if (player.userProgress.currentLevel == LevelInPlay) {
        text << " | moves left " << level.currentSteps << ", stock restores " << level.paidRestoreCount << ", jokers "
             << count(Core::CardType::Joker) << ", magnets " << count(Core::CardType::Magnet) << ", hammers "
             << count(Core::CardType::Hammer);
    }
    return text.str();
}

TEST(AtomicSavesTest, PurchasesInALevelAreSavedTogetherWithTheirPayment) {
    Phone phone;
    phone.StartAtHome();
    auto& save = phone.Get<Services::Saves::UserDataService>().Data();
    auto& progress = save.userProgress;
    progress.currentLevel = LevelInPlay;
    progress.coinsCount = 5000;
    progress.boosterUndoCount = progress.boosterWildJokerCount = 2;
    save.starterBoosterData.magnetCardCount = save.starterBoosterData.hammerCardCount = 2;
    phone.Get<Services::Saves::UserDataService>().SavePlayerData();
    phone.Wait(3);

    std::vector<std::string> ledger;
    std::atomic<size_t> now = 0;
    const auto live = [&](double seconds) {
        for (double time = 0; time < seconds; time += 1.0 / 60) {
            phone.Wait(1.0 / 60);
            ledger.push_back(Describe(save, phone.Get<Services::Levels::Progress::LevelSaveProgressService>().Data(),
                                      phone.Get<Services::RewardsBuffer::RewardsDataStorage>().Data()));
            now = ledger.size();
        }
    };
    live(0.1);
    FileChangeRecorder recorder(phone.Folder(), [&]() -> size_t { return now; });
    phone.Press("Play");
    live(1);
    for (const auto& booster : phone.Application().world.Root().Find("Layers/**/Boosters")->Children())
        phone.Press(*booster);
    live(0.5);
    phone.Press("Panel/Play");
    live(8);
    ASSERT_EQ(phone.OpenWindows(), "GameplayWindow");

    const auto& board = phone.Get<Session::CurrentLevel>().level->Board().View();
    const auto tapStock = [&] {
        const auto place = board.camera->ToScreen(board.stock->stockCards->WorldPosition());
        phone.Application().touches.Down(0, place);
        live(0.1);
        phone.Application().touches.Up(0, place);
        live(0.5);
    };
    // The first restore of the stock is free, the second one costs coins.
    for (int turns = 0; turns < 2;) {
        turns += board.stock->IsShowingRestore();
        tapStock();
    }
    tapStock();
    phone.Press("Undo");
    live(1);
    phone.Press("WildJoker");
    live(0.5);
    phone.Press("Stacks/StackButton");
    live(2);
    Testers::LevelCheatService(phone.Services()).Win();
    live(8);
    phone.LeaveLevel();
    live(8);
    EXPECT_GT(progress.coinsCount, 5000 - phone.Get<Services::Configuration::SoftCurrencyConfig>().paidRestoreCost);

    for (const auto& moment : recorder.Take()) {
        LeftRecords left(phone, moment);
        const auto found = Describe(left.Read<Services::Saves::UserData>("playerSaveData2"),
                                    left.Read<Services::Levels::Progress::LevelProgressData>("playerLevelProgress2"),
                                    left.Read<Services::RewardsBuffer::PendingRewardsData>("pending_rewards2"));
        EXPECT_TRUE(std::ranges::count(ledger, found))
            << "a saved state that the game never had: " << found << "\nthe game's state was: " << ledger[moment.place - 1];
    }
}

TEST(AtomicSavesTest, NoBuildingIsSavedWithoutItsPaymentAndNoClaimWithoutItsReward) {
    Phone phone;
    phone.StartAtHome();
    auto& save = phone.Get<Services::Saves::UserDataService>().Data();
    save.userProgress.currentLevel = LevelInPlay;
    save.metaData.stars = 60;
    save.dailyRewardsData = {};
    phone.Get<Services::Saves::UserDataService>().SavePlayerData();
    phone.Wait(3);

    const auto describe = [](const Services::Saves::UserData& player,
                             const Services::RewardsBuffer::PendingRewardsData& pending) {
        return Describe(player, {}, pending) + Engine::AJson::Serialize(player.metaData) +
               Engine::AJson::Serialize(player.dailyRewardsData);
    };
    std::set<std::string> ledger;
    const auto live = [&](int frames) {
        for (; frames > 0; --frames) {
            phone.Wait(1.0 / 60);
            ledger.insert(describe(save, phone.Get<Services::RewardsBuffer::RewardsDataStorage>().Data()));
        }
    };
    live(1);
    FileChangeRecorder recorder(phone.Folder(), [] { return 0; });
    EXPECT_TRUE(phone.Get<LiveOps::DailyRewards::DailyRewardsService>().TryReceiveDayReward(0));
    live(20);
    auto& town = phone.Get<Town::IMetaService>();
    int claimed = 0;
    for (int build = 0; build < 16; ++build) {
        const std::string region = phone.Get<Town::IMetaStore>().State().ActiveRegionId();
        const auto& objects = phone.Get<Town::MetaConfigStore>().Balance().Find(region)->objects;
        EXPECT_TRUE(std::ranges::any_of(
            objects, [&](const auto& object) { return town.PurchaseObject(region, object.objectId).IsSuccess(); }));
        live(build % 4 * 5);
        for (int reward = 0; reward < 4; ++reward) claimed += town.ClaimXpReward(region, reward).IsSuccess();
        claimed += town.ClaimRegionReward(region).IsSuccess();
        live(10);
    }
    live(60);
    EXPECT_GT(claimed, 3);
    // Finishes the town. Only then can stars be exchanged for coins.
    phone.Get<Services::Rewards::IRewardService>().Give(
        Services::Rewards::GameRewardEntry{Services::Rewards::RewardType::Stars, 3000}, {});
    while (town.CompleteRegion(phone.Get<Town::IMetaStore>().State().ActiveRegionId()).IsSuccess()) live(5);
    for (int visit = 0; visit < 3; ++visit) {
        EXPECT_TRUE(town.ExchangeStars().IsSuccess());
        live(visit * 5 + 1);
    }
    live(60);

    const auto moments = recorder.Take();
    EXPECT_GT(moments.size(), 50u);
    for (const auto& moment : moments) {
        LeftRecords left(phone, moment);
        const auto found = describe(left.Read<Services::Saves::UserData>("playerSaveData2"),
                                    left.Read<Services::RewardsBuffer::PendingRewardsData>("pending_rewards2"));
        EXPECT_TRUE(ledger.contains(found)) << "a saved state that the game never had: " << found;
    }
}

// The old town is empty again after each start, but the rewards of its XP road are kept.
TEST(AtomicSavesTest, RewardsOfTheOldTownsXpRoadAreSaved) {
    Phone phone;
    phone.StartAtHome();
    phone.Get<OldTown::MetaConfig>() = {
        .PreloadScenePercent = 2,
        .Scenes = {{"old_town", 0, {{"house", {{1, 3, 10}, {2, 3, 10}}}}}},
        .RoadRewards = {{5, {{"coin_reward", 40}, {"booster_hint", 2}}}, {10, {{"coin_reward", 60}, {"booster_undo", 1}}}}};
    phone.RunInBackground(phone.Get<OldTown::MetaService>().InitializeAsync());
    phone.RunInBackground(phone.Get<OldTown::MetaService>().PurchaseObjectAsync({"old_town", "house", 1}));
    phone.Wait(3);

    const auto count = [](const Services::Saves::UserData& player,
                          const Services::RewardsBuffer::PendingRewardsData& pending) {
        using Services::Rewards::RewardType;
        const auto& progress = player.userProgress;
        std::vector<int32_t> owned{progress.coinsCount, progress.boosterHintCount, progress.boosterUndoCount};
        for (const auto& award : player.pendingCoinAwards.awards) owned[0] += award.amount;
        for (const auto& reward : pending.rewards) {
            owned[reward.type == RewardType::Coins ? 0 : reward.type == RewardType::Hint ? 1 : 2] += reward.amount;
        }
        return owned;
    };
    const auto before = count(phone.Get<Services::Saves::UserDataService>().Data(), {});
    FileChangeRecorder recorder(phone.Folder(), [] { return 0; });
    phone.RunInBackground(
        phone.Get<Services::NavigationBar::NavigationService>().CurrentActivity()->Navigate({"MetaGalleryWindow"}));
    phone.Wait(15);

    std::set<std::vector<int32_t>> gained;
    for (const auto& moment : recorder.Take()) {
        LeftRecords left(phone, moment);
        auto found = count(left.Read<Services::Saves::UserData>("playerSaveData2"),
                           left.Read<Services::RewardsBuffer::PendingRewardsData>("pending_rewards2"));
        for (size_t i = 0; i < found.size(); ++i) found[i] -= before[i];
        gained.insert(found);
    }
    EXPECT_EQ(gained, (std::set<std::vector<int32_t>>{{0, 0, 0}, {40, 2, 0}, {100, 2, 1}}));
}

TEST(AtomicSavesTest, EachPaidOrderIsGivenOnceOrStaysPending) {
    Shopper player;
    player.Start();
    player.WinLevel();
    player.LeaveLevel();
    player.WaitFor(Services::Windows::WindowsNames::MainWindow);
    player.WaitForShops();
    player.Wait(3);
    const int32_t coins = player.Coins();
    player.Wait(1);
    FileChangeRecorder recorder(player.Folder(), [] { return 0; });
    player.BuyInStore();
    player.BuyOnTheWeb();
    player.WaitUntil([&] { return player.Coins() == coins + Shopper::StoreCoins + Shopper::WebCoins; });
    player.BuyInStore();
    player.Wait(20);

    const auto worth = [](const std::string& order) {
        return order.starts_with("ac_") ? Shopper::WebCoins : Shopper::StoreCoins;
    };
    std::set<std::string> paid;
    std::vector<int32_t> owedAfter;
    const auto moments = recorder.Take();
    for (const auto& moment : moments) {
        LeftRecords left(player, moment);
        const auto save = left.Read<Services::Saves::UserData>("playerSaveData2");
        int32_t owned = save.userProgress.coinsCount;
        for (const auto& award : save.pendingCoinAwards.awards) owned += award.amount;

        int32_t expected = coins;
        std::set<std::string> known;
        for (const auto& order : left.Read<Services::Purchases::GivenOrdersData>("givenOrders").orders) {
            expected += worth(order.id);
            known.insert(order.id);
        }
        EXPECT_EQ(owned, expected);
        for (const auto& orders : {left.PendingStoreOrders(), left.PendingWebShopOrders()}) {
            paid.insert(orders.begin(), orders.end());
            known.insert(orders.begin(), orders.end());
        }
        EXPECT_TRUE(std::ranges::includes(known, paid)) << "an order is lost";
        owedAfter.push_back(coins);
        for (const auto& order : paid) owedAfter.back() += worth(order);
    }
    EXPECT_EQ(paid.size(), 3u);

    for (size_t i = 0; i < moments.size(); i += 17) {
        player.Close();
        fs::remove_all(player.Folder());
        moments[i].CopyTo(player.Folder());
        player.Start();
        player.WaitForShops();
        player.Wait(20);
        EXPECT_EQ(player.Coins(), owedAfter[i]) << "after change " << i;
    }
}

}
}
