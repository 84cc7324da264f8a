#pragma once

#include <map>

#include "Engine/Tasks/TaskScope.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/States/IStatesService.h"
#include "Modules/States/StateHook.h"

namespace Velmora::States {

class StatesService : public IStatesService, public Engine::Activity {
public:
    StatesService(Engine::Container& container, Memory::MemoryContextRoot& memory, const std::vector<StateHook*>& hooks,
                  const std::vector<IOverrideState*>& overrides, Logging::IGlobalLogger& logger,
                  const Engine::ErrorReporter& errors);
    ~StatesService() override;

    // Destroys the active state without calling ExitAsync.
    void Stop() override;

private:
    struct ActiveState;

    Engine::Task<> Enter(Engine::TypeKey type, MakeState make, Engine::CancellationToken token) override;
    Engine::Task<> Change(Engine::TypeKey type, MakeState make, Engine::CancellationToken token);
    // If a step fails, the change continues, because the application must not be left without a state.
    Engine::Task<> WaitAndLogError(Engine::Task<> step);
    Engine::Task<> ExitActiveState(Engine::CancellationToken token);
    Engine::Task<> EnterActiveState(Engine::CancellationToken token);
    void StartProcessing(Engine::CancellationToken token);

    void SetActiveState(Engine::TypeKey type, std::shared_ptr<IState> state, Memory::MemoryContextSource memory = {});

    template <class... Arguments>
    Engine::Task<> RunHooks(Engine::Task<> (StateHook::*moment)(Arguments...), Arguments... arguments);

    Engine::Container& m_container;
    Memory::MemoryContextRoot& m_memory;
    Logging::IGlobalLogger& m_logger;
    const Engine::ErrorReporter& m_errors;

    std::map<Engine::TypeKey, std::vector<StateHook*>> m_hooks;
    std::map<Engine::TypeKey, IOverrideState*> m_overrides;

    std::unique_ptr<ActiveState> m_active;
    bool m_isChanging = false;
    std::string_view m_enteringName;
    Engine::TaskScope m_changes;
};

}
