#include "Game/LiveOps/WinStreak/WinStreakService.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Testers/Catalogues/Catalogues.h"

namespace Game::Testers {

using LiveOps::WinStreak::WinStreakService;

static void GainWinProgress(Tester& t) {
    auto& streak = t.Get<WinStreakService>();
    t.Get<Services::Inventory::InventoryService>().Add(Services::Inventory::InventoryElements::Keys,
                                                       streak.GetResourceRewardAmountForWin());
    streak.ApplyPendingKeysToProgress();
    streak.UpdateRun();
}

static constexpr Cheat WinStreak[] = {
    {"Gain Win Progress", GainWinProgress},
    {"Reset WinStreak", [](Tester& t) { t.Get<WinStreakService>().ResetWinStreak(); }},
};

CheatCatalog WinStreakCheats() { return {CheatGroup::WinStreak, WinStreak}; }

}
