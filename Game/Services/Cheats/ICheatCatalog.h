#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Game::Services::Cheats {

// Under which heading a cheat stands in the testers' menu.
enum class CheatGroup : int32_t {
    System,
    Animation,
    Infastructure,
    Currency,
    Meta,
    Ads,
    Gameplay,
    Localization,
    WinStreak,
    RewardsBuffer,
    WeekendRace,
    Lives,
    LavaQuest,
    DailyRewards,
    CascadeEvents,
    GoldenCard,
    Test,
    RevivePopups,
    PiggyBank,
    Digging,
    Logs,
    EndlessTreasure,
    AppCharge
};

// Something that only testers can do.
struct SimpleCheat {
    CheatGroup group;
    std::string name;
    std::function<void()> action;
};

class ICheatCatalog {
public:
    virtual ~ICheatCatalog() = default;
    // In the order in which they are shown.
    virtual std::vector<SimpleCheat> GetCheats() = 0;
};

}
