#pragma once

#include "Engine/Composition/Container.h"
#include "Modules/States/IState.h"

namespace Velmora::States {

class IStatesService {
public:
    virtual ~IStatesService() = default;

    // Ends when the new state's ProcessAsync has started. Throws std::logic_error if another change is in progress.
    //
    // If a StateHook, the exit or the entry fails, the error is logged and the change continues. It also continues if
    // the caller is destroyed, so the active state can request the change itself.
    //
    // If `token` is cancelled while the old state is being left, no state is active afterwards. A later cancellation
    // only stops the tasks of the new state.
    template <class State>
    Engine::Task<> EnterAsync(Engine::CancellationToken token = {}) {
        return Enter(
            Engine::KeyOf<State>(),
            [](Engine::Container& container) -> std::shared_ptr<IState> { return container.Make<State>(); },
            std::move(token));
    }

protected:
    using MakeState = std::shared_ptr<IState> (*)(Engine::Container&);
    virtual Engine::Task<> Enter(Engine::TypeKey type, MakeState make, Engine::CancellationToken token) = 0;
};

}
