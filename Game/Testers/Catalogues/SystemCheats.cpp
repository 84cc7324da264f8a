#include "Engine/Application/Application.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/ServerTimeMgui.h"
#include "Modules/Watchdog/AnrWatchdog.h"

namespace Game::Testers {

namespace {

void ShowServerTime(Tester& t) { ServerTimeMgui::Create(t.Services(), ServerTimeCheatTarget(t.Services())); }
void ShowLocalServerTime(Tester& t) { ServerTimeMgui::Create(t.Services(), LocalServerTimeCheatTarget(t.Services())); }

template <int FramesPerSecond>
void SetTargetFPS(Tester& t) {
    t.targetFrameRate = FramesPerSecond;
    t.Get<Engine::Application>().window.SetTargetFrameRate(FramesPerSecond);
}

// Not below 1.
template <int Difference>
void ChangeTargetFPS(Tester& t) {
    t.targetFrameRate = std::max(1, t.targetFrameRate + Difference);
    t.Get<Engine::Application>().window.SetTargetFrameRate(t.targetFrameRate);
    t.Say("New target FPS {0}", t.targetFrameRate);
}

constexpr Cheat System[] = {
    {"Hide console", [](Tester& t) { t.ConsoleHidden.Fire(); }},
    {"Clear console log", [](Tester& t) { t.LogCleared.Fire(); }},
    {"InvokeAppCrash", [](Tester&) { std::abort(); }},
    {"Set Target FPS to 60", SetTargetFPS<60>},
    {"Set Target FPS to 30", SetTargetFPS<30>},
    {"Set Target FPS to 20", SetTargetFPS<20>},
    {"Set Target FPS to 10", SetTargetFPS<10>},
    {"Set Target FPS to 5", SetTargetFPS<5>},
    {"Increase Target FPS by 1", ChangeTargetFPS<1>},
    {"Decrease Target FPS by 1", ChangeTargetFPS<-1>},
    {"Server Time", ShowServerTime},
    {"Server Time Local", ShowLocalServerTime},
    {"ANR", [](Tester& t) { t.Get<Velmora::Watchdog::AnrWatchdog>().TriggerAnrTest(); }},
};

}

CheatCatalog SystemCheats() { return {CheatGroup::System, System}; }

}
