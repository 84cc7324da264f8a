#include "Game/Flow/MenuLaunchController.h"

#include "Game/MainScreen/Tabs/NavigationBarFlow.h"
#include "Game/MainScreen/TestFeature/TestDynamicFeature.h"
#include "Game/Town/Region/MetaRootFlowController.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Flow {

using Velmora::Controllers::ControllerBlueprint;
using Velmora::Controllers::ControllerEmptyResult;

Engine::Task<ControllerEmptyResult> MenuLaunchController::AsyncFlow(Velmora::Memory::MemoryContext memory,
                                                                    Engine::CancellationToken flowToken) {
    RunInBackground(RunBeside<Town::MetaRootFlowController>(memory, flowToken));
    RunInBackground(RunBeside<MainScreen::TestFeature::TestDynamicFeatureLaunchController>(memory, flowToken));
    const ControllerBlueprint<MainScreen::NavigationBarFlowController> menu(std::move(memory));
    return StartAndWaitResult(menu.InScope<MainScreen::NavigationBarFlowScope>(), std::move(flowToken));
}

template <class Controller>
Engine::Task<> MenuLaunchController::RunBeside(Velmora::Memory::MemoryContext memory, Engine::CancellationToken flowToken) {
    try {
        co_await StartAndWaitResult(ControllerBlueprint<Controller>(std::move(memory)), std::move(flowToken));
    } catch (const std::exception& error) {
        Get<Velmora::Logging::IGlobalLogger>().Error(error, "[MenuLaunchController] {0} flow exception",
                                                     Engine::KeyOf<Controller>()->name);
    }
}

}
