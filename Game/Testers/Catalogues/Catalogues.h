#pragma once

#include <vector>

#include "Game/Testers/Cheats.h"

// A table for each part of the game that testers can do something with. ARCHITECTURE.md says how to add one.
namespace Game::Testers {

CheatCatalog RevivePopupsCheats();
CheatCatalog SystemCheats();
CheatCatalog GoldenCardCheats();
CheatCatalog CurrencyCheats();
CheatCatalog GameplayCheats();
CheatCatalog RewardsBufferCheats();
CheatCatalog LivesCheats();
CheatCatalog MetaCheats();
CheatCatalog PiggyBankCheats();
CheatCatalog TestCheats();

// In the order in which they are shown.
inline std::vector<CheatCatalog> AllCatalogues() {
    return {
        RevivePopupsCheats(),  SystemCheats(), GoldenCardCheats(), CurrencyCheats(),  GameplayCheats(),
        RewardsBufferCheats(), LivesCheats(),  MetaCheats(),       PiggyBankCheats(), TestCheats(),
    };
}

}
