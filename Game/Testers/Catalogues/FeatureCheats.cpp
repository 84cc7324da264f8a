#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/MainScreen/TestFeature/TestDynamicFeature.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Player/Revive/RevivePopupFooterBoxService.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/Catalogues/DailyRewardsCheatService.h"
#include "Game/Testers/Catalogues/PiggyBankCheatService.h"

namespace Game::Testers {

namespace {

template <bool IsEnabled>
void SetPaginator(Tester& t) {
    t.Get<Services::Revive::RevivePopupFooterBoxService>().hasPaginator = IsEnabled;
}

constexpr Cheat RevivePopups[] = {
    {"Enable revive footer paginator", SetPaginator<true>},
    {"Disable revive footer paginator", SetPaginator<false>},
};

constexpr Cheat CascadeEvents[] = {
    {"Gain Token Progress",
     [](Tester& t) {
         const bool noRestarts = t.Get<Services::Levels::Progress::LevelSaveProgressService>().GetLevelAttempts() < 2;
         t.Get<Board::ICascadeEventProgressTrigger>().OnEventTokenEarned(noRestarts);
     }},
};

constexpr Cheat PiggyBank[] = {
    {"Add 100 PiggyBank coins", [](Tester& t) { PiggyBankCheatService(t.Services()).AddCoins(100); }},
    {"Fill PiggyBank", [](Tester& t) { PiggyBankCheatService(t.Services()).FillToMax(); }},
};

template <bool IsOn>
void RepeatDailyReward(Tester& t) {
    t.Get<DailyRewardsCheatService>().RepeatReward(IsOn);
}

template <bool IsOn>
void UseUtcForDailyRewards(Tester& t) {
    t.Get<DailyRewardsCheatService>().UseUtcNow(IsOn);
}

constexpr Cheat DailyRewards[] = {
    {"Enable popup reward reset test mode", RepeatDailyReward<true>},
    {"Disable popup reward reset test mode", RepeatDailyReward<false>},
    {"Use UTC now instead of server time", UseUtcForDailyRewards<true>},
    {"Use server time", UseUtcForDailyRewards<false>},
};

constexpr Cheat Test[] = {
    {"Start Test Dynamic Feature",
     [](Tester& t) { t.Get<MainScreen::TestFeature::TestDynamicFeatureHandler>().StartRequested.Fire(); }},
};

}

CheatCatalog RevivePopupsCheats() { return {CheatGroup::RevivePopups, RevivePopups}; }
CheatCatalog CascadeEventsCheats() { return {CheatGroup::CascadeEvents, CascadeEvents}; }
CheatCatalog PiggyBankCheats() { return {CheatGroup::PiggyBank, PiggyBank}; }
CheatCatalog DailyRewardsCheats() { return {CheatGroup::DailyRewards, DailyRewards}; }
CheatCatalog TestCheats() { return {CheatGroup::Test, Test}; }

}
