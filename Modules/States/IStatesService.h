#pragma once

#include "Engine/Composition/Container.h"
#include "Modules/States/IState.h"

namespace Velmora::States {

// Brings the application from one state to the next.
class IStatesService {
public:
    virtual ~IStatesService() = default;

    // Leaves the active state, makes a new one and enters it. Ends when the new state has begun its processing. The change
    // goes on when the caller goes meanwhile, as the state that asked for it does, and whatever fails on the way. There is
    // one change at a time: whoever asks during another gets a std::logic_error.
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
