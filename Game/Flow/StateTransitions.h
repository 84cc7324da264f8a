#pragma once

#include <map>

#include "Engine/Composition/ServiceUser.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/States/IStatesService.h"
#include "Modules/States/StateId.h"

namespace Game::Flow {

using Velmora::States::StateId;

namespace GeneralStatesNames {
inline const StateId Logo{"Logo"};
inline const StateId Gameplay{"Gameplay"};
inline const StateId Menu{"Menu"};
}
namespace LoadingStatesIds {
inline const StateId StartupLoading{"StartupLoading"};
}

namespace GameStatesIds {
inline const StateId MiniGame{"MiniGame"};
}

struct TransitionTriggerId {
    std::string_view id;
    bool operator==(const TransitionTriggerId&) const = default;
};
namespace GeneralTransitionTriggersNames {
inline constexpr TransitionTriggerId BootCompletedSuccess{"BootSuccess"};
inline constexpr TransitionTriggerId BootCompletedCritError{"BootCritError"};
inline constexpr TransitionTriggerId StartGameClicked{"StartGame"};
inline constexpr TransitionTriggerId BackToMenu{"BackToMenu"};
}
namespace TransitionTriggers {
inline constexpr TransitionTriggerId MiniGameEnter{"MiniGameEnter"};
inline constexpr TransitionTriggerId MiniGameExit{"MiniGameExit"};
}
namespace LoadingTransitionTriggers {
inline constexpr TransitionTriggerId StartupLoadingCompleted{"StartupLoadingCompleted"};
}

// Decides which state follows the state with the id `StateHandlerId`.
class IStateTransitionHandler {
public:
    virtual ~IStateTransitionHandler() = default;
    virtual StateId StateHandlerId() const = 0;
    // Enters the next state. Ignores triggers that do not apply to this state.
    virtual Engine::Task<> ExecuteAsync(TransitionTriggerId trigger) = 0;
};

// Passes triggers to the handler of the active state. States call ChangeState only from `ProcessAsync`, so two changes
// never overlap.
class StateTransitionService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void Register(StateId state) { m_active = std::move(state); }
    void DeRegister() { m_active = StateId("None"); }
    Engine::Task<> ChangeState(TransitionTriggerId trigger);

private:
    StateId m_active;
};

// Only registered if GameSettings names a level. The game then starts in this level, and most tutorials count as seen.
// `index` is the level's position in the order of play, from 0.
struct StartLevel {
    int32_t index = 0;
};

void InstallStateTransitions(Engine::Container& container);

}
