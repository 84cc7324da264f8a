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

// Under which heading a cheat stands. The names are part of what testers have pinned.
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

// What cheats work with: every service of the game.
class Tester : public Engine::ServiceUser, public Engine::Activity {
public:
    explicit Tester(Engine::Container& services) : ServiceUser(services), m_work(Get<Engine::Frame>().Errors()) {}
    using ServiceUser::Get;
    using ServiceUser::Services;

    // Work that takes longer than a tap. It ends before the services that it uses.
    void Start(Engine::Task<> work) { m_work.Run(std::move(work)); }
    void Stop() override { m_work.EndAll(); }
    // Into the log, where testers find it.
    template <class... Values>
    void Say(std::string_view text, const Values&... values) {
        Get<Velmora::Logging::IGlobalLogger>().Information(text, values...);
    }

    // What is heard for as long as the game runs.
    Engine::EventBinder events;

    // A cheat wants the console to go, or to forget its log.
    Engine::Signal<> ConsoleHidden, LogCleared;

    // What cheats remember until the game ends.
    double winLevelCooldownUntil = 0;
    int32_t targetFrameRate = 60;
    bool isContentTestModeEnabled = false;

private:
    Engine::TaskScope m_work;
};

// A row of a catalogue.
struct Cheat {
    const char* name;
    void (*run)(Tester&);
};

// What testers can do with one part of the game.
struct CheatCatalog {
    CheatGroup group;
    std::span<const Cheat> cheats;
    // What has to be done before the first of them runs, such as listening to variables.
    void (*initialize)(Tester&) = nullptr;
};

// One that can be run.
struct SimpleCheat {
    CheatGroup group;
    std::string name;
    std::function<void()> action;
};

}
