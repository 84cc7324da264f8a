#include "Modules/States/StatesService.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Events/DisposableAction.h"

namespace Velmora::States {

using Engine::CancellationToken;
using Engine::Task;

static constexpr std::string_view LogTag = "[StatesService]";

struct StatesService::ActiveState {
    Engine::TypeKey type;
    Memory::MemoryContextSource memory;
    std::shared_ptr<IState> state;
    // The state itself, or the IOverrideState that replaces it.
    IState& acting;
    Engine::TaskScope processing;
};

namespace {

class NullState : public IState {
    Task<> EnterAsync(Memory::MemoryContext, CancellationToken) override { co_return; }
    Task<> ProcessAsync(CancellationToken) override { co_return; }
    Task<> ExitAsync(CancellationToken) override { co_return; }
};

}

StatesService::StatesService(Engine::Container& container, Memory::MemoryContextRoot& memory,
                             const std::vector<StateHook*>& hooks, const std::vector<IOverrideState*>& overrides,
                             Logging::IGlobalLogger& logger, const Engine::ErrorReporter& errors)
    : m_container(container), m_memory(memory), m_logger(logger), m_errors(errors), m_changes(errors) {
    for (StateHook* hook : hooks) {
        for (const Engine::TypeKey type : hook->StateTypes()) m_hooks[type].push_back(hook);
    }
    for (auto& [type, hooksOfType] : m_hooks) std::ranges::stable_sort(hooksOfType, {}, &StateHook::Priority);
    for (IOverrideState* state : overrides) {
        if (m_overrides.emplace(state->StateType(), state).second) continue;
        throw std::logic_error("There are two IOverrideStates for " + std::string(state->StateType()->name));
    }
    SetActiveState(Engine::KeyOf<NullState>(), std::make_shared<NullState>());
}

StatesService::~StatesService() = default;

void StatesService::Stop() {
    m_changes.EndAll();
    SetActiveState(Engine::KeyOf<NullState>(), std::make_shared<NullState>());
}

void StatesService::SetActiveState(Engine::TypeKey type, std::shared_ptr<IState> state, Memory::MemoryContextSource memory) {
    const auto override = m_overrides.find(type);
    IState& acting = override == m_overrides.end() ? *state : *override->second;
    m_active.reset(new ActiveState{type, std::move(memory), std::move(state), acting, Engine::TaskScope(m_errors)});
}

Task<> StatesService::Enter(Engine::TypeKey type, MakeState make, CancellationToken token) {
    // The task belongs to this service, because the state that requests the change is destroyed during the change.
    return m_changes.Join(Change(type, make, std::move(token)));
}

Task<> StatesService::Change(Engine::TypeKey type, MakeState make, CancellationToken token) {
    if (token.IsCancelled()) co_return;
    if (m_isChanging) throw std::logic_error("Cannot enter " + std::string(type->name) + " during another change of state");
    m_isChanging = true;
    m_enteringName = type->name;
    Engine::DisposableAction changed([this] { m_isChanging = false; });

    m_logger.Debug("{0} Start changing state to the {1}", LogTag, type->name);
    co_await ExitActiveState(token);
    if (token.IsCancelled()) co_return;

    auto state = make(m_container);
    m_logger.Debug("{0} Factory created state {1}", LogTag, type->name);
    SetActiveState(type, std::move(state), m_memory.MemoryContext().CreateChildContextSource());
    co_await EnterActiveState(token);

    m_logger.Debug("{0} Process the state {1}", LogTag, type->name);
    co_await RunHooks(&StateHook::BeforeProcessAsync, token);
    changed.Dispose();
    StartProcessing(token);
}

Task<> StatesService::WaitAndLogError(Task<> step) {
    co_await step.Settled();
    if (step.Status() == Engine::TaskStatus::Succeeded) co_return;
    const Logging::LoggedError error = step.Status() == Engine::TaskStatus::Failed
                                           ? Logging::LoggedError(step.Error())
                                           : Logging::LoggedError(std::runtime_error("a step was cancelled"));
    m_logger.Error(error, "{0} The change to {1} continues after an error", LogTag, m_enteringName);
}

Task<> StatesService::ExitActiveState(CancellationToken token) {
    const std::string_view name = m_active->type->name;
    m_logger.Debug("{0} Start exit from previous state {1}", LogTag, name);
    co_await RunHooks(&StateHook::BeforeExitAsync, token);
    co_await WaitAndLogError(m_active->acting.ExitAsync(token));
    co_await RunHooks(&StateHook::AfterExitAsync, token);
    SetActiveState(Engine::KeyOf<NullState>(), std::make_shared<NullState>());
    m_logger.Debug("{0} Complete exit from previous state {1}", LogTag, name);
}

Task<> StatesService::EnterActiveState(CancellationToken token) {
    const Memory::MemoryContext memory = m_active->memory;
    const std::string_view name = m_active->type->name;
    m_logger.Debug("{0} Start entering to the state {1}", LogTag, name);
    co_await RunHooks(&StateHook::BeforeEnterAsync, memory, token);
    co_await WaitAndLogError(m_active->acting.EnterAsync(memory, token));
    co_await RunHooks(&StateHook::AfterEnterAsync, memory, token);
    m_logger.Debug("{0} Complete entering to the state {1}", LogTag, name);
}

void StatesService::StartProcessing(CancellationToken token) {
    // ProcessAsync may switch to another state. After that, it still runs until its next wait, so its task keeps this
    // state alive until then.
    m_active->processing.Run(
        [](const std::shared_ptr<IState>&, IState* acting, CancellationToken& until) { return acting->ProcessAsync(until); },
        m_active->state, &m_active->acting, std::move(token));
}

template <class... Arguments>
Task<> StatesService::RunHooks(Task<> (StateHook::*moment)(Arguments...), Arguments... arguments) {
    const auto hooks = m_hooks.find(m_active->type);
    if (hooks == m_hooks.end()) co_return;
    for (StateHook* hook : hooks->second) co_await WaitAndLogError((hook->*moment)(arguments...));
}

}
