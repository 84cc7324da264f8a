#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <atomic>
#include <csignal>
#include <random>

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Services {
namespace {

using Economy::CoinAwardService;
using Economy::CurrencyService;
using Inventory::InventoryElements::Coins;
using RewardsBuffer::RewardEntry;
using RewardsBuffer::RewardOrigin;
using RewardsBuffer::RewardsBufferService;
using RewardsBuffer::RewardsDataStorage;
using RewardsBuffer::RewardType;

// `won` coins have not been claimed yet. `owned` coins include those that are still flying to the counter.
struct Money {
    int64_t won = 0;
    int64_t owned = 0;
    bool isMoved = false;  // a claim has just moved coins from `won` to `owned`
};

// The expected coins after each step, in memory that the player's process shares with the test.
struct Ledger {
    static constexpr size_t Steps = 4096;
    std::array<Money, Steps> after;
    std::atomic<size_t> begun;     // the current step
    std::atomic<size_t> savedWon;  // the last step after which `won` is known to be saved
    std::atomic<size_t> savedOwned;
};

Money Count(PlayerParts& player) {
    Money money{.owned = player.CoinsInSave()};
    for (const auto& award : player.Data().pendingCoinAwards.awards) money.owned += award.amount;
    for (const auto& reward : player.Get<RewardsDataStorage>().Data().rewards) money.won += reward.amount;
    return money;
}

// Wins, claims, spends and saves coins in random order, until the process is killed or the ledger is full.
[[noreturn]] void Play(const std::filesystem::path& folder, unsigned seed, Ledger& ledger) noexcept {
    PlayerParts player(folder);
    player.Start();
    auto& rewards = player.Get<RewardsBufferService>();
    auto& awards = player.Get<CoinAwardService>();
    auto& saves = player.Get<Saves::UserDataService>();
    std::minstd_rand random(seed);
    ledger.after[0] = Count(player);

    for (size_t step = 1; step < Ledger::Steps; ++step) {
        const auto amount = static_cast<int32_t>(1 + random() % 100'000);
        const auto origin = random() % 2 ? RewardOrigin::Common : RewardOrigin::InGameStreak;
        const auto before = ledger.after[step - 1];
        const auto expect = [&](int64_t won, int64_t owned) {
            ledger.after[step] = {before.won + won, before.owned + owned, won != 0 && owned != 0};
            ledger.begun = step;
        };
        switch (random() % 10) {
            case 0:
            case 1:
                expect(amount, 0);
                rewards.Add(RewardType::Coins, amount, origin);
                if (amount % 2) rewards.Save();
                break;
            case 2: {  // a level is won
                expect(amount, 0);
                rewards.Add(RewardType::Coins, amount, origin);
                player.Wait(Storage::RecordSaver::SaveTogether({&saves.Saver(), &rewards.Saver()}));
                ledger.savedWon = ledger.savedOwned = step;
                break;
            }
            case 3:
                expect(0, amount);
                awards.Schedule({.amount = amount});
                break;
            case 4:
                expect(0, 0);
                awards.FlushPending();
                break;
            case 5: {
                const bool canPay = player.CoinsInSave() >= amount;
                expect(0, canPay ? -amount : 0);
                player.Get<CurrencyService>().TrySpend(Coins, {.cost = amount});
                break;
            }
            case 6: {
                expect(0, 0);
                player.Wait(saves.SavePlayerDataAsync());
                ledger.savedOwned = step;
                break;
            }
            case 7:
            case 8: {
                std::vector<RewardEntry> claimed = rewards.GetAllUnclaimed();
                if (amount % 3 && !claimed.empty()) {
                    claimed.resize(1);
                    claimed[0].amount = std::min(claimed[0].amount, amount);
                }
                int64_t sum = 0;
                for (const RewardEntry& reward : claimed) sum += reward.amount;
                expect(-sum, sum);
                auto claim = rewards.ClaimAsync(claimed);
                if (amount % 2) break;  // does not wait until the claim is saved
                player.Wait(std::move(claim));
                if (sum) ledger.savedWon = ledger.savedOwned = step;
                break;
            }
            default:
                expect(0, 0);
                player.RunFor(0.05);
        }
    }
    _exit(0);
}

// Won and owned coins are in two records, which are also saved in the background. So each record can be from any step
// since its last known save. But a claim must have changed both records or neither.
bool IsConsistent(const Ledger& ledger, const Money& found) {
    for (size_t won = ledger.savedWon; won <= ledger.begun; ++won) {
        if (ledger.after[won].won != found.won) continue;
        for (size_t owned = ledger.savedOwned; owned <= ledger.begun; ++owned) {
            if (ledger.after[owned].owned != found.owned) continue;
            const auto [first, last] = std::minmax(won, owned);
            const auto* begin = ledger.after.data();
            if (std::none_of(begin + first + 1, begin + last + 1, [](const Money& money) { return money.isMoved; }))
                return true;
        }
    }
    return false;
}

TEST(KilledPlayerTest, KillingTheProcessNeitherLosesNorRepeatsCoins) {
    const Engine::TemporaryFolder folder;
    auto& ledger = *new (mmap(nullptr, sizeof(Ledger), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Ledger{};
    std::minstd_rand random(11);
    size_t steps = 0;
    for (unsigned round = 0; round < 120; ++round) {
        ledger.begun = ledger.savedWon = ledger.savedOwned = 0;
        const pid_t child = fork();
        if (child == 0) Play(folder.Path(), round, ledger);
        while (ledger.begun == 0) {
            ASSERT_EQ(waitpid(child, nullptr, WNOHANG), 0) << "the player's process ended by itself";
            usleep(50);
        }
        usleep(random() % 5000);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        steps += ledger.begun;

        PlayerParts player(folder.Path());
        player.Wait(player.Get<Saves::UserDataService>().Initialize());
        player.Wait(player.Get<RewardsDataStorage>().InitializeAsync());
        const Money found = Count(player);
        ASSERT_TRUE(IsConsistent(ledger, found))
            << "round " << round << ": " << found.won << " won and " << found.owned << " owned after step " << ledger.begun;
    }
    EXPECT_GT(steps, 100u);
    munmap(&ledger, sizeof(Ledger));
}

// A claim moves coins from the file of pending rewards to the player's save. If one of these files is damaged, its
// restored copy must match the other file.
TEST(KilledPlayerTest, ADamagedFileNeitherLosesNorRepeatsCoins) {
    const Engine::TemporaryFolder folder;
    for (const char* file : {"pending_rewards2", "playerSaveData2"}) {
        int64_t coins = 0;
        {
            PlayerParts player(folder.Path());
            player.Start();
            auto& rewards = player.Get<RewardsBufferService>();
            rewards.Add(RewardType::Coins, 50, RewardOrigin::Common);
            player.Wait(
                Storage::RecordSaver::SaveTogether({&player.Get<Saves::UserDataService>().Saver(), &rewards.Saver()}));
            player.Wait(rewards.ClaimAllAsync());
            coins = Count(player).owned;
        }
        folder.Write(std::string("Data/") + file + ".bin", "damage");
        PlayerParts player(folder.Path());
        player.Start();
        EXPECT_EQ(Count(player).owned, coins) << file;
    }
}

}
}
