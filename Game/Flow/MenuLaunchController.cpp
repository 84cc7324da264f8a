#include "Game/Flow/MenuLaunchController.h"

#include "Game/MainScreen/Tabs/NavigationBarFlow.h"

namespace Game::Flow {

using Velmora::Controllers::ControllerBlueprint;
using Velmora::Controllers::ControllerEmptyResult;

Engine::Task<ControllerEmptyResult> MenuLaunchController::AsyncFlow(Velmora::Memory::MemoryContext memory,
                                                                    Engine::CancellationToken flowToken) {
    const ControllerBlueprint<MainScreen::NavigationBarFlowController> menu(std::move(memory));
    return StartAndWaitResult(menu.InScope<MainScreen::NavigationBarFlowScope>(), std::move(flowToken));
}

}
