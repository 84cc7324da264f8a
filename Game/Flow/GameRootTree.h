#pragma once

#include <optional>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/Signal.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Controllers/ControllerBase.h"
#include "Modules/Memory/MemoryContext.h"

// The controllers of the game form a tree. Its root runs from the first boot step until the game ends.
namespace Game::Flow {

struct StateSignals {
    Engine::Signal<const Velmora::Memory::MemoryContext&> MenuEntered;
    Engine::Signal<> MenuExited;
};

// Runs the menu's screens while the game is in the menu state.
class GameRootController : public Velmora::Controllers::ControllerBase<>, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<Velmora::Controllers::ControllerEmptyResult> AsyncFlow(Velmora::Controllers::EmptyContext,
                                                                        Engine::CancellationToken flowToken) override;

private:
    Engine::Task<> RunMenu(Velmora::Memory::MemoryContext memory);
};

class GameRootTreeLauncher : public Engine::Activity, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void Start();
    void Stop() override { m_tree.reset(); }

private:
    Engine::Task<> Run();

    std::optional<Engine::TaskScope> m_tree;
};

void InstallRootTree(Engine::Container& container);

}
