#include "Game/Flow/MenuLaunchController.h"

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Windows/Contracts/MenuFlowSignals.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::Flow {

using Velmora::Controllers::ControllerEmptyResult;

Engine::Task<ControllerEmptyResult> MenuLaunchController::AsyncFlow(Velmora::Memory::MemoryContext,
                                                                    Engine::CancellationToken flowToken) {
    auto& signals = Get<Services::Windows::MenuFlowSignals>();
    const Engine::DisposableAction hidden([&signals] { signals.IsRootScreenShown.SetValue(false); });
    co_await Get<Velmora::Windows::StateWindows>().ShowAsync(Services::Windows::WindowsNames::MainWindow);
    signals.IsRootScreenShown.SetValue(true);
    co_await Engine::TaskSource<>().Wait(std::move(flowToken));
    co_return ControllerEmptyResult();
}

}
