#include "Game/Flow/GameRootTree.h"

#include "Game/Flow/MenuLaunchController.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Flow {

using Engine::Task;
using Velmora::Controllers::ControllerBlueprint;
using Velmora::Controllers::ControllerEmptyResult;
using Velmora::Controllers::ControllerRunner;
using Velmora::Memory::MemoryContext;

Task<ControllerEmptyResult> GameRootController::AsyncFlow(Velmora::Controllers::EmptyContext,
                                                          Engine::CancellationToken flowToken) {
    std::optional<Engine::TaskScope> menu;
    auto& state = Get<StateSignals>();
    const auto entered = state.MenuEntered.Subscribe([&](const MemoryContext& memory) {
        menu.emplace(Get<Engine::Frame>().Errors());
        menu->Run(RunMenu(memory));
    });
    const auto exited = state.MenuExited.Subscribe([&] { menu.reset(); });
    const Engine::TaskSource<> never;
    co_await never.Wait(std::move(flowToken));
    co_return ControllerEmptyResult();
}

// If the screens fail or end, restarts them in the next frame. Without them the player could do nothing.
Task<> GameRootController::RunMenu(MemoryContext memory) {
    while (true) {
        try {
            co_await m_run->runner.RunAsync(m_run->scope, ControllerBlueprint<MenuLaunchController>(memory),
                                            m_run->diagnosticNode, {});
        } catch (const Engine::Cancelled&) {
            Get<Velmora::Logging::IGlobalLogger>().Error("[GameStateController] {0} branch cancelled", "MenuState");
            throw;
        } catch (const std::exception& error) {
            Get<Velmora::Logging::IGlobalLogger>().Error(error, "[GameStateController] {0} branch failed", "MenuState");
        }
        co_await Get<Engine::Frame>().Next();
    }
}

void GameRootTreeLauncher::Start() {
    if (m_tree) return;
    m_tree.emplace(Get<Engine::Frame>().Errors());
    m_tree->Run(Run());
}

Task<> GameRootTreeLauncher::Run() {
    try {
        co_await Get<ControllerRunner>().RunAsync(Services(), ControllerBlueprint<GameRootController>(), {});
    } catch (const std::exception& error) {
        Get<Velmora::Logging::IGlobalLogger>().Error(error, "[GameRootTreeLauncher] Game controllers tree failed");
    }
}

void InstallRootTree(Engine::Container& container) {
    Register<StateSignals>(container);
    Register<GameRootTreeLauncher, Engine::Activity>(container);
    container.Transient<GameRootController>([](Engine::Container& c) { return std::make_unique<GameRootController>(c); });
    container.Transient<MenuLaunchController>(
        [](Engine::Container& c) { return std::make_unique<MenuLaunchController>(c); });
}

}
