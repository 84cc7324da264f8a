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
            co_await frame.Frames(2);  // until it has its place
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
        TestersScene("Testers/QuickCheats", "The testers' button, and the cheats and numbers that they use most",
                     [](auto&, auto& overlay) { overlay.ShowStrip(true); }),
        TestersScene("Testers/Console", "Everything that testers can do, the numbers for it, and the log",
                     [](auto&, auto& overlay) { overlay.Page().Show(); }),
        TestersScene("Testers/Numbers", "The numbers that cheats use",
                     [](auto&, auto& overlay) { overlay.Page().Show("Numbers"); }),
        TestersScene("Testers/Log", "What the game has logged, the newest on top",
                     [](auto& services, auto& overlay) {
                         auto& log = services.template Get<Velmora::Logging::LogManager>().Logger();
                         log.Information("[Levels] Level 12 is laid out as the player has left it, with {0} moves", 31);
                         log.Warning("[Ads] There is no advertisement at the moment");
                         overlay.Page().Show("Log");
                     }),
        TestersScene("Testers/ServerTime", "Moves the clock of the game",
                     [](auto& services, auto&) { Testers::ServerTimeMgui::Create(services, ClockByItself(services)); }),
        TestersScene("Testers/Highlight", "What a test is about to touch",
                     [](auto& services, auto& overlay) { HighlightEditButton(services, overlay); }),
        TestersScene("Testers/JsonBenchmark", "Times how ours and other serializers write and read JSON",
                     [](auto& services, auto&) { Testers::JsonBenchmark::AJsonBenchBehaviour::Create(services); }),
    };
}

}
