#include "Game/Testers/TestersInstaller.h"

#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/Catalogues/DailyRewardsCheatService.h"
#include "Game/Testers/Catalogues/MetaServiceDebug.h"
#include "Game/Testers/EndToEnd/RecorderContainer.h"
#include "Game/Testers/QuickCheatsOverlay.h"
#include "Game/Testers/SlackLogSender.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Testers {

using Engine::Container;

// Recorded tests only work in a program that can restart the game. Such a program registers TestRuns.
static void InstallEndToEnd(Container& container) {
    Register<EndToEndVariables, ConsoleVariables>(container);
    Register<EndToEnd::RecorderContainer, Engine::Activity>(container);
    // Runs before the save is loaded, because a recorded test replaces the save with its own.
    Velmora::Boot::AddCallStep<Velmora::Boot::IPreBootStep>(
        container, "EndToEndStep", [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
            if (c.Try<EndToEnd::TestRuns>()) co_await c.Get<EndToEnd::RecorderContainer>().Initialize();
        });
}

void InstallTesters(Container& container) {
    Register<Tester, Engine::Activity>(container);
    Register<Varialbles, ConsoleVariables>(container);
    Register<RewardsBufferCheatsVariables, ConsoleVariables>(container);
    Register<MetaVariables, ConsoleVariables>(container);
    container.Single<CheatRegistry>(
        [](Container& c) { return std::make_unique<CheatRegistry>(c.Get<Tester>(), AllCatalogues()); });
    InstallEndToEnd(container);
    Register<DailyRewardsCheatService, LiveOps::DailyRewards::DailyRewardsTimeSource>(container);
    Register<MetaServiceDebug>(container);
    Register<QuickCheatsService>(container);
    Register<SlackLogSender>(container);
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(container, "CheatsInitializeStep",
                                                             [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                                                 c.Get<CheatRegistry>().EnsureInitialized();
                                                                 co_return;
                                                             });
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(container, "QuickCheatsOverlayInitializer",
                                                             [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                                                 // The overlay's button would cover elements that the
                                                                 // test touches.
                                                                 const auto* runs = c.Try<EndToEnd::TestRuns>();
                                                                 if (runs && runs->IsPlaying()) co_return;
                                                                 c.Get<CheatRegistry>().EnsureInitialized();
                                                                 QuickCheatsOverlay::Create(c);
                                                                 co_return;
                                                             });
}

}
