#pragma once

#include <functional>
#include <span>
#include <string>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/EventBinder.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Records/Record.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Testers {

// The names must not change, because they are part of the saved ids of pinned cheats.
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
ENUM_NAMES(CheatGroup, System, Animation, Infastructure, Currency, Meta, Ads, Gameplay, Localization, WinStreak,
           RewardsBuffer, WeekendRace, Lives, LavaQuest, DailyRewards, CascadeEvents, GoldenCard, Test, RevivePopups,
           PiggyBank, Digging, Logs, EndlessTreasure, AppCharge)

// Gives cheats access to every service of the game, and keeps their state.
class Tester : public Engine::ServiceUser, public Engine::Activity {
public:
    explicit Tester(Engine::Container& services) : ServiceUser(services), m_work(Get<Engine::Frame>().Errors()) {}
    using ServiceUser::Get;
    using ServiceUser::Services;

    // The work ends before the services that it uses are destroyed.
    void Start(Engine::Task<> work) { m_work.Run(std::move(work)); }
    void Stop() override { m_work.EndAll(); }
    template <class... Values>
    void Log(std::string_view text, const Values&... values) {
        Get<Velmora::Logging::IGlobalLogger>().Information(text, values...);
    }

    // Subscriptions that last until the game ends.
    Engine::EventBinder events;

    // Fired by cheats to close the console or to clear its log.
    Engine::Signal<> ConsoleHidden, LogCleared;

    double winLevelCooldownUntil = 0;
    int32_t targetFrameRate = 60;
    bool isContentTestModeEnabled = false;

private:
    Engine::TaskScope m_work;
};

struct Cheat {
    const char* name;
    void (*run)(Tester&);
};

struct CheatCatalog {
    CheatGroup group;
    std::span<const Cheat> cheats;
    // Called once before any cheat runs, for example to subscribe to variables.
    void (*initialize)(Tester&) = nullptr;
};

// A cheat in the CheatRegistry.
struct SimpleCheat {
    CheatGroup group;
    std::string name;
    std::function<void()> action;
};

}
