#pragma once

#include <memory>
#include <vector>

namespace Game::Core::inline Systems {

// One part of a level's behaviour, for example moving cards, undo or sound. Systems never call each other. Each one
// reads the events of the last pass, and adds events that all systems read in the next pass. Systems run in the order
// of their list.
class CoreSystem {
public:
    virtual ~CoreSystem() = default;

    // Called before the first pass. Simulations call it again after a reset.
    virtual void Initialize() = 0;
    // Called in every pass. A frame has further passes as long as systems add events, up to a limit.
    virtual void ProcessQueue() {}
    // Called once a frame, after the passes.
    virtual void ProcessFrame() {}
    // Called before the system is deleted, and when a simulation is reset.
    virtual void Destroy() {}
};

using SystemList = std::vector<std::unique_ptr<CoreSystem>>;

// `parts` are the parameters of the constructor.
template <class System, class... Parts>
void AddSystem(SystemList& systems, Parts&&... parts) {
    systems.push_back(std::make_unique<System>(std::forward<Parts>(parts)...));
}

}
