#include "Game/Services/Player/Economy/LevelRefund.h"

#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Player/Boosters/BoosterService.h"
#include "Game/Services/Player/Economy/ItemPriceProvider.h"
#include "Game/Services/Player/Economy/PaidRestoreStockService.h"

namespace Game::Services::Economy {

bool LevelRefund::HasUnfinishedLevel() const {
    const auto& level = Get<Levels::Progress::LevelSaveProgressService>().GetCurrentLevelSave();
    // Players who are out of moves can buy some and play on. Once they give up, the outcome is `Failed`.
    const bool canBuyMoves =
        level.levelOutcome == Core::Levels::LevelOutcome::Lost && level.loseReason != Core::LoseReason::None;
    return level.levelId >= 0 && (level.levelOutcome == Core::Levels::LevelOutcome::InProgress || canBuyMoves);
}

void LevelRefund::Refund(const std::string& source, const std::string& placement) {
    if (!HasUnfinishedLevel()) return;
    auto& counted = Get<Levels::Progress::LevelSaveProgressService>().Data();
    const auto& level = counted.levelProgress;
    for (const auto& [booster, amount] :
         {std::pair{Boosters::BoosterType::Hint, counted.hintUsed}, std::pair{Boosters::BoosterType::Undo, counted.undoUsed},
          std::pair{Boosters::BoosterType::WildJoker, counted.jokerUsed}}) {
        if (amount < 1) continue;
        Get<Boosters::BoosterService>().AddBoosters(
            {.booster = booster, .amount = amount, .source = source, .placement = placement});
    }
    const int32_t coins = Get<ItemPriceProvider>().CoinsSpentOnMoves() + counted.MovesOffer().coins;
    for (const auto& [type, amount] : {std::pair{Rewards::RewardType::Coins, coins},
                                       std::pair{Rewards::RewardType::Magnet, int32_t{counted.wasMagnetSelected}},
                                       std::pair{Rewards::RewardType::Hammer, int32_t{counted.wasHammerSelected}}}) {
        if (amount < 1) continue;
        Get<Rewards::IRewardService>().Give({type, amount}, {.source = source, .placement = placement});
    }
    auto& restores = Get<PaidRestoreStockService>();
    restores.SetPaidRestoreCount(level.paidRestoreCount);
    for (int32_t left = level.paidRestoreCount; left > 0; --left) restores.RefundRestore();
}

}
