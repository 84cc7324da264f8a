#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Interface/Windows/WindowsVariantResolver.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/Catalogues/LevelCheatService.h"
#include "Game/Testers/Catalogues/LivesCheatService.h"
#include "Game/Testers/ConsoleVariables.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::Testers {

using namespace Services::Inventory;
using namespace Services::RewardsBuffer;
using Services::Saves::UserDataService;
using Services::Saves::UserProgressData;

namespace {

void SetBooster(Tester& t, int32_t UserProgressData::* booster, int32_t amount) {
    auto& save = t.Get<UserDataService>();
    save.Data<UserProgressData>().*booster = std::max(0, amount);
    save.SavePlayerData();
    LevelCheatService(t.Services()).ShowBoosters();
}

template <int32_t UserProgressData::* Booster, int32_t Amount>
void AddBooster(Tester& t) {
    SetBooster(t, Booster, t.Get<UserDataService>().Data<UserProgressData>().*Booster + Amount);
}

template <const InventoryElementId& Element, int32_t Amount>
void AddCards(Tester& t) {
    auto& inventory = t.Get<InventoryService>();
    Amount > 0 ? inventory.Add(Element, Amount) : inventory.TrySpend(Element, -Amount);
}

void UseUndo(Tester& t) {
    LevelCheatService(t.Services()).UseUndo();
    const auto lost =
        t.Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Services::Windows::GameWindowsNames::LoseWindow);
    t.Start(t.Get<Velmora::Windows::StateWindows>().CloseAsync(lost));
}

constexpr Cheat Currency[] = {
    {"Add 10 hints", AddBooster<&UserProgressData::boosterHintCount, 10>},
    {"Remove 10 hints", AddBooster<&UserProgressData::boosterHintCount, -10>},
    {"Add 10 undo", AddBooster<&UserProgressData::boosterUndoCount, 10>},
    {"Remove 10 undo", AddBooster<&UserProgressData::boosterUndoCount, -10>},
    {"Add 10 WJ", AddBooster<&UserProgressData::boosterWildJokerCount, 10>},
    {"Remove 10 WJ", AddBooster<&UserProgressData::boosterWildJokerCount, -10>},
    {"Add 10 magnets", AddCards<InventoryElements::Magnet, 10>},
    {"Remove 10 magnets", AddCards<InventoryElements::Magnet, -10>},
    {"Add 10 hammers", AddCards<InventoryElements::Hammer, 10>},
    {"Remove 10 hammers", AddCards<InventoryElements::Hammer, -10>},
    {"Use Undo", UseUndo},
    {"Add 1000 coins", AddCards<InventoryElements::Coins, 1000>},
};

void ApplyEnteredAmounts(Tester& t) {
    auto& numbers = t.Get<Varialbles>();
    t.events.Bind(numbers.BoosterHint.changed,
                  [&t](int32_t amount) { SetBooster(t, &UserProgressData::boosterHintCount, amount); });
    t.events.Bind(numbers.BoosterUndo.changed,
                  [&t](int32_t amount) { SetBooster(t, &UserProgressData::boosterUndoCount, amount); });
    t.events.Bind(numbers.Moves.changed, [&t](int32_t amount) { LevelCheatService(t.Services()).SetMovesLeft(amount); });
    t.events.Bind(numbers.Coins.changed, [&t](int32_t amount) {
        auto& inventory = t.Get<InventoryService>();
        inventory.Add(InventoryElements::Coins, std::max(0, amount) - inventory.Get(InventoryElements::Coins).count);
    });
}

template <auto Operation, auto Amount>
void ChangeLives(Tester& t) {
    (LivesCheatService(t.Services()).*Operation)((t.Get<Varialbles>().*Amount).Value());
}
template <auto Operation>
void ChangeLives(Tester& t) {
    (LivesCheatService(t.Services()).*Operation)();
}

using L = LivesCheatService;
using V = Varialbles;
constexpr Cheat Lives[] = {
    {"Fill lives", ChangeLives<&L::FillLives>},
    {"Add N lives", ChangeLives<&L::AddLives, &V::LivesAddAmount>},
    {"Subtract N lives", ChangeLives<&L::SubtractLives, &V::LivesSubtractAmount>},
    {"Set lives to zero", ChangeLives<&L::SetLivesToZero>},
    {"Add N minutes to restore timer", ChangeLives<&L::AddTimerMinutes, &V::TimerAddMinutes>},
    {"Subtract N minutes from restore timer", ChangeLives<&L::SubtractTimerMinutes, &V::TimerSubtractMinutes>},
    {"Add N minutes to infinite lives", ChangeLives<&L::AddInfiniteLivesMinutes, &V::InfiniteLivesAddMinutes>},
    {"Subtract N minutes from infinite lives",
     ChangeLives<&L::SubtractInfiniteLivesMinutes, &V::InfiniteLivesSubtractMinutes>},
    {"End infinite lives", ChangeLives<&L::EndInfiniteLives>},
    {"Reset life purchases by ads per day", ChangeLives<&L::ResetPurchasesByAdsInDay>},
    {"Reset life purchases by currency per day", ChangeLives<&L::ResetPurchasesByCurrencyInDay>},
    {"Set N ads watched in day", ChangeLives<&L::SetPurchasesByAdsInDay, &V::AdsWatchedInDay>},
    {"Set N life purchases by currency in day", ChangeLives<&L::SetPurchasesByCurrencyInDay, &V::CurrencyPurchasesInDay>},
};

constexpr Cheat Rewards[] = {
    {"Add Coins",
     [](Tester& t) {
         t.Get<RewardsBufferService>().Add(RewardType::Coins, t.Get<RewardsBufferCheatsVariables>().CoinsAmount.Value(),
                                           RewardOrigin::Common);
     }},
    {"Add WinStreak Keys",
     [](Tester& t) {
         t.Get<RewardsBufferService>().Add(
             RewardType::Keys, t.Get<RewardsBufferCheatsVariables>().WinStreakKeysAmount.Value(), RewardOrigin::WinStreak);
     }},
    {"Save", [](Tester& t) { t.Get<RewardsBufferService>().Save(); }},
    {"Claim All", [](Tester& t) { t.Start(t.Get<RewardsBufferService>().ClaimAllAsync()); }},
    {"Get All Unclaimed",
     [](Tester& t) {
         t.Log("{0} unclaimed rewards: {1}", "[rewards]", ToLogString(t.Get<RewardsBufferService>().GetAllUnclaimed()));
     }},
};

}

CheatCatalog CurrencyCheats() { return {CheatGroup::Currency, Currency, ApplyEnteredAmounts}; }
CheatCatalog LivesCheats() { return {CheatGroup::Lives, Lives}; }
CheatCatalog RewardsBufferCheats() { return {CheatGroup::RewardsBuffer, Rewards}; }

}
