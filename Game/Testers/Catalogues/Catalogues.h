#pragma once

#include <vector>

#include "Game/Testers/Cheats.h"

namespace Game::Testers {

CheatCatalog RevivePopupsCheats();
CheatCatalog DebugLogsCheats();
CheatCatalog SystemCheats();
CheatCatalog InfrastructureCheats();
CheatCatalog AdsCheats();
CheatCatalog AnimationsCheats();
CheatCatalog GoldenCardCheats();
CheatCatalog CurrencyCheats();
CheatCatalog GameplayCheats();
CheatCatalog LocalizationCheats();
CheatCatalog WinStreakCheats();
CheatCatalog WeekendRaceCheats();
CheatCatalog RewardsBufferCheats();
CheatCatalog DailyRewardsCheats();
CheatCatalog LivesCheats();
CheatCatalog LavaQuestCheats();
CheatCatalog MetaOldCheats();
CheatCatalog MetaCheats();
CheatCatalog CascadeEventsCheats();
CheatCatalog PiggyBankCheats();
CheatCatalog DiggingCheats();
CheatCatalog EndlessTreasureCheats();
CheatCatalog TestCheats();
CheatCatalog ConfigurationCheats();
CheatCatalog AppChargeCheats();
CheatCatalog EndToEndCheats();

// The console shows the groups of cheats in this order.
inline std::vector<CheatCatalog> AllCatalogues() {
    return {
        RevivePopupsCheats(), DebugLogsCheats(),       SystemCheats(),        InfrastructureCheats(), AdsCheats(),
        AnimationsCheats(),   GoldenCardCheats(),      CurrencyCheats(),      GameplayCheats(),       LocalizationCheats(),
        WinStreakCheats(),    WeekendRaceCheats(),     RewardsBufferCheats(), DailyRewardsCheats(),   LivesCheats(),
        LavaQuestCheats(),    CascadeEventsCheats(),   MetaOldCheats(),       MetaCheats(),           PiggyBankCheats(),
        DiggingCheats(),      EndlessTreasureCheats(), TestCheats(),          ConfigurationCheats(),  AppChargeCheats(),
        EndToEndCheats(),
    };
}

}
