#include "Game/Gallery/Scenes/TestersScenes.h"

#include "Engine/Composition/ServiceUser.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/Testers/EndToEnd/UIElementHighlighter.h"
#include "Game/Testers/JsonBenchmark/AJsonBenchBehaviour.h"
#include "Game/Testers/QuickCheatsOverlay.h"
#include "Game/Testers/ServerTimeMgui.h"
#include "Game/Testers/TestersInstaller.h"
#include "Modules/Logging/LogManager.h"
#include "Platform/Analytics/FirebaseAnalyticsSdk.h"

namespace Game::Gallery::inline Scenes {

static Testers::TimeCheatTarget ClockByItself(Engine::Container& services) {
    const auto shift = std::make_shared<Engine::Ticks>(0);
    return {"Server Time Cheats",
            "Server UTC",
            [&clock = services.Get<Engine::Frame>().Clock(), shift] { return clock.UtcNow() + *shift; },
            [shift] { return *shift; },
            [shift](Engine::Ticks moved) { *shift = moved; },
            []() -> Engine::Task<> { co_return; }};
}

static void HighlightEditButton(Engine::Container& services, Testers::QuickCheatsOverlay& overlay) {
    overlay.ShowStrip(true);
    services.Get<Testers::Tester>().Start(
        [](Engine::Frame& frame, Engine::Container& c, const Engine::Object& button) -> Engine::Task<> {
            co_await frame.Frames(2);  // until the button has been laid out
            const auto place = button.Get<Engine::Area>()->WindowRect();
            Testers::EndToEnd::UIElementHighlighter highlighter(c);
            co_await highlighter.Show(place, place.Center());
            co_await frame.Until([] { return false; });
        }(services.Get<Engine::Frame>(), services, *overlay.Owner().Find("SafeArea/Strip/EditButton")));
}

static void InstallTestersHere(Engine::Container& container) {
    Register<Platform::FirebaseAnalyticsStandIn, Platform::FirebaseAnalyticsSdk>(container);
    Testers::InstallTesters(container);
}

static Scene TestersScene(std::string name, std::string about,
                          std::function<void(Engine::Container&, Testers::QuickCheatsOverlay&)> show) {
    return {std::move(name),
            [show = std::move(show)](Engine::Application& application) -> std::shared_ptr<void> {
                application.templates.Create("Gallery/Stage", application.world.Root(), {{"look", "classic"}});
                auto stage = std::make_shared<WindowStage>(application, InstallTestersHere);
                stage->Services().Get<Testers::CheatRegistry>().EnsureInitialized();
                show(stage->Services(), Testers::QuickCheatsOverlay::Create(stage->Services()));
                return stage;
            },
            std::move(about)};
}

std::vector<Scene> TestersScenes() {
    return {
        TestersScene("Testers/QuickCheats", "The testers' button, and the strip of cheats that it opens",
                     [](auto&, auto& overlay) { overlay.ShowStrip(true); }),
        TestersScene("Testers/Console", "All cheats, the numbers that they use, and the log",
                     [](auto&, auto& overlay) { overlay.Page().Show(); }),
        TestersScene("Testers/Numbers", "The numbers that cheats use",
                     [](auto&, auto& overlay) { overlay.Page().Show("Numbers"); }),
        TestersScene("Testers/Log", "The log of the game, newest line first",
                     [](auto& services, auto& overlay) {
                         auto& log = services.template Get<Velmora::Logging::LogManager>().Logger();
                         log.Information("[Levels] Level 12 was restored with {0} moves left", 31);
                         log.Warning("[Ads] No advertisement is available");
                         overlay.Page().Show("Log");
                     }),
        TestersScene("Testers/ServerTime", "Moves the clock of the game",
                     [](auto& services, auto&) { Testers::ServerTimeMgui::Create(services, ClockByItself(services)); }),
        TestersScene("Testers/Highlight", "The frame around a button that a test is about to touch",
                     [](auto& services, auto& overlay) { HighlightEditButton(services, overlay); }),
        TestersScene("Testers/JsonBenchmark", "Measures how fast our JSON serializer and others write and read",
                     [](auto& services, auto&) { Testers::JsonBenchmark::AJsonBenchBehaviour::Create(services); }),
    };
}

}
