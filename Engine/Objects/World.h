#pragma once

#include <memory>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Objects/Object.h"

namespace Engine {

class Frame;

// Everything that exists on the screen of one application: a tree of objects below one root. A scene that is loaded is a
// child of the root, beside the others.
class World {
public:
    explicit World(Engine::Frame& frame);
    ~World();

    Object& Root() { return *m_root; }
    Engine::Frame& Frame() { return m_frame; }

    // Removes what was destroyed. It happens by itself at the end of each frame.
    void Bury();

private:
    friend class Object;

    Engine::Frame& m_frame;
    std::vector<std::unique_ptr<Object>> m_destroyed;
    Subscription m_endOfFrame;
    std::unique_ptr<Object> m_root;
};

}
