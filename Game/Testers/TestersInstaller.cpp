#include "Game/Testers/TestersInstaller.h"

#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/QuickCheatsOverlay.h"
#include "Game/Testers/SlackLogSender.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Testers {

using Engine::Container;

void InstallTesters(Container& container) {
    Register<Tester, Engine::Activity>(container);
    Register<Varialbles, ConsoleVariables>(container);
    Register<RewardsBufferCheatsVariables, ConsoleVariables>(container);
    container.Single<CheatRegistry>(
        [](Container& c) { return std::make_unique<CheatRegistry>(c.Get<Tester>(), AllCatalogues()); });
    Register<QuickCheatsService>(container);
    Register<SlackLogSender>(container);
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(container, "CheatsInitializeStep",
                                                             [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                                                 c.Get<CheatRegistry>().EnsureInitialized();
                                                                 co_return;
                                                             });
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(container, "QuickCheatsOverlayInitializer",
                                                             [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                                                 c.Get<CheatRegistry>().EnsureInitialized();
                                                                 QuickCheatsOverlay::Create(c);
                                                                 co_return;
                                                             });
}

}
