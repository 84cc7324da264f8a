#include "Game/Services/Foundation/Rewards/RewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Services {
namespace {

using Economy::CoinAwardService;
using Rewards::GameRewardEntry;
using Rewards::RewardType;
using namespace RewardsBuffer;

struct RewardsTest : PlayerFixture {
    Rewards::IRewardService& rewards = Get<Rewards::IRewardService>();
    RewardsBufferService& buffer = Get<RewardsBufferService>();

    std::string Pending() { return ToLogString(buffer.GetAllUnclaimed()); }
    size_t Writes() const {
        return static_cast<size_t>(std::ranges::count_if(
            log.lines, [](const std::string& line) { return line.find("[StorageService] Saved") != std::string::npos; }));
    }
};

TEST_F(RewardsTest, EachRewardIsAddedToItsBalance) {
    const GameRewardEntry all[] = {{RewardType::Hint, 2},   {RewardType::Coins, 0},         {RewardType::Joker, 1},
                                   {RewardType::Magnet, 3}, {RewardType::Stars, 4},         {RewardType::Coins, 50},
                                   {RewardType::NoAds, 2},  {RewardType::DiggingTokens, 5}, {RewardType::ReviveMoves, 5}};
    rewards.Give(all, {.source = "shop", .placement = "main"});
    EXPECT_EQ(rewards.GetBalance(RewardType::Hint).count, 1);  // the count of a player who never had hints is -1
    EXPECT_EQ(rewards.GetBalance(RewardType::Joker).count, 0);
    EXPECT_EQ(rewards.GetBalance(RewardType::Magnet).count, 3);
    EXPECT_EQ(rewards.GetBalance(RewardType::Stars).count, 4);
    EXPECT_EQ(rewards.GetBalance(RewardType::Coins).count, 50);
    EXPECT_FALSE(rewards.GetBalance(RewardType::NoAds).isActive);
    EXPECT_EQ(Data().diggingEventData.tokens, 0);
    EXPECT_TRUE(log.Has("Warning: [RewardService] reward type 'DiggingTokens' is not supported, skipped"));
    EXPECT_EQ(analytics.lines.back(), "+50 coins =50 shop main");

    rewards.Give({RewardType::NoAds, 1}, {});
    EXPECT_TRUE(Data().shopData.adsRemoved);
    EXPECT_FALSE(rewards.TrySpend({RewardType::Coins, 51}, {}));
    EXPECT_FALSE(rewards.TrySpend({RewardType::Coins, 0}, {}));
    EXPECT_TRUE(rewards.TrySpend({RewardType::Coins, 20}, {.reason = "hint"}));
    EXPECT_FALSE(rewards.TrySpend({RewardType::NoAds, 1}, {}));
    EXPECT_EQ(CoinsInSave(), 30);
}

TEST_F(RewardsTest, FlyingCoinsAreAddedWhenTheyLandOrThePlayerLeaves) {
    rewards.Give({RewardType::Coins, 100}, {.source = "gift", .deferCoins = true});
    EXPECT_EQ(CoinsInSave(), 0);
    Get<CoinAwardService>().FlushPending();
    EXPECT_EQ(Get<CoinAwardService>().Balance().Value(), 100);

    Get<CoinAwardService>().Schedule({.amount = 20, .trackAnalytics = false});
    windowEvent.Fire(Engine::Drawing::PauseEvent{false});
    EXPECT_EQ(CoinsInSave(), 100);
    windowEvent.Fire(Engine::Drawing::PauseEvent{true});
    EXPECT_EQ(CoinsInSave(), 120);
    EXPECT_EQ(analytics.lines, std::vector<std::string>{"+100 coins =100 gift "});
}

TEST_F(RewardsTest, WonRewardsWaitUntilTheyAreClaimed) {
    buffer.Save();
    RunFor(1);
    log.lines.clear();
    buffer.Add(RewardType::Coins, 10, RewardOrigin::Common);
    buffer.Add(RewardType::Coins, 5, RewardOrigin::Common);
    buffer.Add(RewardType::Coins, 7, RewardOrigin::InGameStreak);
    buffer.Add(RewardType::Hint, 2, RewardOrigin::Events);
    buffer.Add(RewardType::ReviveMoves, 1, RewardOrigin::Common);
    buffer.Add(RewardType::None, 1, RewardOrigin::Common);
    buffer.Add(RewardType::Coins, -1, RewardOrigin::PiggyBank);
    EXPECT_EQ(Pending(), "'Common-coins-15', 'InGameStreak-coins-7', 'Events-hint-2', 'Common-revivemoves-1'");
    EXPECT_EQ(ToLogString(CombineToOrigin(buffer.GetAllUnclaimed(), RewardOrigin::Digging)),
              "'Digging-coins-22', 'Digging-hint-2', 'Digging-revivemoves-1'");
    RunFor(1);
    EXPECT_EQ(Writes(), 0u);

    Wait(buffer.ClaimAsync({{RewardType::Coins, RewardOrigin::Common, 5}}));
    EXPECT_EQ(Amount(buffer.GetAllUnclaimed(), RewardType::Coins, RewardOrigin::Common), 10);
    EXPECT_EQ(Writes(), 1u);  // the balances and the pending rewards are saved together
    Wait(buffer.ClaimAsync({{RewardType::Coins, RewardOrigin::Common, 50},
                            {RewardType::Stars, RewardOrigin::Common, 1},
                            {RewardType::Hint, RewardOrigin::Events, 2},
                            {RewardType::ReviveMoves, RewardOrigin::Common, 1}}));
    EXPECT_EQ(Pending(), "'InGameStreak-coins-7'");
    EXPECT_EQ(Data().userProgress.boosterHintCount, 1);
    for (const char* message :
         {"claimed reward 'Common-coins-50' has amount more than existing 'Common-coins-10'",
          "reward 'Common-stars-1' actually is not pending", "there is no applier for reward 'Common-revivemoves-1'"}) {
        EXPECT_TRUE(log.Has(message)) << message;
    }
    Get<CoinAwardService>().FlushPending();
    EXPECT_EQ(CoinsInSave(), 15);
    EXPECT_EQ(analytics.lines.back(), "+10 coins =15 level_win win");

    // The remaining rewards are given at the next start.
    RunFor(1);
    PlayerParts next(folder.Path());
    next.Start();
    EXPECT_EQ(next.CoinsInSave(), 22);
    EXPECT_EQ(next.analytics.lines.back(), "+7 coins =22 ingame_streak in_game");
}

// Calls ClaimAllAsync although a claim is still running.
struct CarelessApplier : RewardsApplier {
    explicit CarelessApplier(PlayerParts& itsPlayer, bool fails) : player(itsPlayer), isBroken(fails) {
        player.container.Instance(*this).As<RewardsApplier>();
    }
    RewardType Type() const override { return RewardType::Keys; }
    void Apply(const RewardEntry&, RewardClaimMode) override {
        player.CoinsInSave() += 1000;
        claims.push_back(player.Get<RewardsBufferService>().ClaimAllAsync());
        if (isBroken) throw std::runtime_error("no event");
    }
    PlayerParts& player;
    bool isBroken;
    std::vector<Engine::Task<>> claims;
};

TEST_F(RewardsTest, ARewardThatCannotBeGivenStaysPendingAndBlocksNoOthers) {
    buffer.Add(RewardType::Keys, 3, RewardOrigin::WinStreak);
    buffer.Add(RewardType::Coins, 9, RewardOrigin::Common);
    Wait(Storage::RecordSaver::SaveTogether({&buffer.Saver()}));
    {
        PlayerParts next(folder.Path());
        const CarelessApplier applier(next, true);
        next.Start();
        EXPECT_EQ(next.CoinsInSave(), 9);
        EXPECT_EQ(ToLogString(next.Get<RewardsBufferService>().GetAllUnclaimed()), "'WinStreak-keys-3'");
        EXPECT_TRUE(next.log.Has("no event"));
        next.RunFor(1);
    }
    PlayerParts last(folder.Path());
    const CarelessApplier applier(last, false);
    last.Start();
    EXPECT_EQ(last.CoinsInSave(), 1009);
    EXPECT_TRUE(last.Get<RewardsBufferService>().GetAllUnclaimed().empty());
}

TEST_F(RewardsTest, NewRewardsAreGivenEvenIfTheOldOnesCannotBeRead) {
    std::filesystem::remove(folder / "Data/pending_rewards2.bin");
    std::filesystem::create_directory(folder / "Data/pending_rewards2.bin");
    PlayerParts next(folder.Path());
    const CarelessApplier applier(next, false);
    EXPECT_THROW(next.Start(), std::filesystem::filesystem_error);
    next.Get<RewardsBufferService>().Add(RewardType::Keys, 3, RewardOrigin::WinStreak);
    next.Wait(next.Get<RewardsBufferService>().ClaimAllAsync());
    EXPECT_EQ(next.CoinsInSave(), 1000);
}

TEST_F(RewardsTest, DeletingThePlayersDataAlsoDeletesPendingRewards) {
    buffer.Add(RewardType::Coins, 9, RewardOrigin::Common);
    Wait(Storage::RecordSaver::SaveTogether({&buffer.Saver()}));
    Wait(Get<Saves::UserDataService>().DeleteSaveData());
    for (auto* listener : container.All<Deletion::IDeletionDataListener>()) Wait(listener->DeleteDataAsync());
    PlayerParts next(folder.Path());
    next.Start();
    EXPECT_EQ(next.CoinsInSave(), 0);
}

TEST_F(RewardsTest, RewardsOfOlderVersionsAreGiven) {
    std::filesystem::remove_all(folder / "Data");
    using namespace std::string_literals;
    // The file contains three rewards: null, 50 coins, and coins without an amount.
    folder.Write("Data/pending_rewards.bin", "\1\3\0\0\0\xff\3\1\0\0\0\0\0\0\0\x32\0\0\0\2\1\0\0\0\1\0\0\0"s);
    PlayerParts player(folder.Path());
    player.Start();
    EXPECT_EQ(player.CoinsInSave(), 50);
    EXPECT_EQ(folder.Read("Data/rewardsMigrationVersion.bin").substr(13), R"({"current":1})");

    EXPECT_TRUE(Engine::FromJson<PendingRewardsData>(R"({"rewards":null})")->rewards.empty());
}

}
}
