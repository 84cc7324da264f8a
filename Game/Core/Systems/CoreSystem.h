#pragma once

#include <memory>
#include <vector>

namespace Game::Core::inline Systems {

// One concern of a level in play: moving cards, undo, the sound of it. Systems never call one another. Each reads the
// events of the last pass, changes the worlds, and adds events that all of them read in the next pass. They run in the
// order of their list.
class CoreSystem {
public:
    virtual ~CoreSystem() = default;

    // Once, before anything moves.
    virtual void Initialize() = 0;
    // In every pass. A frame has as many passes as it takes until nobody adds an event.
    virtual void ProcessQueue() {}
    // Once a frame, after the passes.
    virtual void ProcessFrame() {}
    // Once, when the level ends.
    virtual void Destroy() {}
};

using SystemList = std::vector<std::unique_ptr<CoreSystem>>;

}
