#include "Engine/Application/Application.h"
#include "Game/Services/Content/Localization/IChangeLocaleService.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/ServerTimeMgui.h"
#include "Modules/Watchdog/AnrWatchdog.h"
#include "Platform/Ads/MaxSdk.h"

namespace Game::Testers {

namespace {

void ShowServerTime(Tester& t) { ServerTimeMgui::Create(t.Services(), ServerTimeCheatTarget(t.Services())); }
void ShowLocalServerTime(Tester& t) { ServerTimeMgui::Create(t.Services(), LocalServerTimeCheatTarget(t.Services())); }

void ShowMediationDebugger(Tester& t) {
    t.ConsoleHidden.Fire();
    if (auto* ads = t.Services().Try<Platform::MaxSdk>()) ads->ShowMediationDebugger();
}

template <int FramesPerSecond>
void SetTargetFPS(Tester& t) {
    t.targetFrameRate = FramesPerSecond;
    t.Get<Engine::Application>().window.SetTargetFrameRate(FramesPerSecond);
}

template <int Difference>
void ChangeTargetFPS(Tester& t) {
    t.targetFrameRate = std::max(1, t.targetFrameRate + Difference);
    t.Get<Engine::Application>().window.SetTargetFrameRate(t.targetFrameRate);
    t.Log("New target FPS {0}", t.targetFrameRate);
}

constexpr Cheat System[] = {
    {"ShowMediationDebugger", ShowMediationDebugger},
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

template <void (Services::Ads::IAdsDebugService::*Set)(bool), bool IsActive>
void SetAds(Tester& t) {
    // Null if the game was started with --level, because such a game has no ads.
    if (auto* ads = t.Services().Try<Services::Ads::IAdsDebugService>()) (ads->*Set)(IsActive);
}

using A = Services::Ads::IAdsDebugService;
constexpr Cheat Ads[] = {
    {"Enable Inters", SetAds<&A::SetInterstitialState, true>}, {"Disable Inters", SetAds<&A::SetInterstitialState, false>},
    {"Enable Rewarded", SetAds<&A::SetRewardedState, true>},   {"Disable Rewarded", SetAds<&A::SetRewardedState, false>},
    {"Enable Banner", SetAds<&A::SetBannerState, true>},       {"Disable Banners", SetAds<&A::SetBannerState, false>},
};

template <int Percent>
void SetTimeScale(Tester& t) {
    t.Get<Engine::Frame>().SetTimeScale(Percent / 100.0);
}

constexpr Cheat Animations[] = {
    {"Animations speed x0.1", SetTimeScale<10>}, {"Animations speed x0.5", SetTimeScale<50>},
    {"Animations speed x1", SetTimeScale<100>},  {"Animations speed x2", SetTimeScale<200>},
    {"Animations speed x5", SetTimeScale<500>},
};

template <char First, char Second>
void ChangeLocalization(Tester& t) {
    t.Start([](Tester& tester) -> Engine::Task<> {
        co_await tester.Get<Services::Localization::IChangeLocaleService>().TryApplyLocaleAsync({First, Second});
    }(t));
}

constexpr Cheat Localization[] = {
    {"Localization [EN] English", ChangeLocalization<'e', 'n'>},
    {"Localization [FR] French", ChangeLocalization<'f', 'r'>},
    {"Localization [DE] German", ChangeLocalization<'d', 'e'>},
    {"Localization [JA] Japanese", ChangeLocalization<'j', 'a'>},
    {"Localization [SE] Spanish", ChangeLocalization<'e', 's'>},
    {"Localization [RU] Russian", ChangeLocalization<'r', 'u'>},
    {"Localization [IT] Italian", ChangeLocalization<'i', 't'>},
    {"Localization [ZH] Chinese", ChangeLocalization<'z', 'h'>},
    {"Localization [PT] Portuguese", ChangeLocalization<'p', 't'>},
    {"Localization [KO] Korean", ChangeLocalization<'k', 'o'>},
    {"Localization [TR] Turkish", ChangeLocalization<'t', 'r'>},
    {"Localization [NL] Dutch", ChangeLocalization<'n', 'l'>},
};

}

CheatCatalog AdsCheats() { return {CheatGroup::Ads, Ads}; }
CheatCatalog AnimationsCheats() { return {CheatGroup::Animation, Animations}; }
CheatCatalog LocalizationCheats() { return {CheatGroup::Localization, Localization}; }
CheatCatalog SystemCheats() { return {CheatGroup::System, System}; }

}
