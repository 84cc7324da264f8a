#pragma once

#include <memory>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Objects/Object.h"

namespace Engine {

class Frame;

class World {
public:
    explicit World(Engine::Frame& frame);
    ~World();

    Object& Root() { return *m_root; }
    Engine::Frame& Frame() { return m_frame; }

    // Called automatically at the end of each frame.
    void FreeDestroyedObjects();

private:
    friend class Object;

    Engine::Frame& m_frame;
    std::vector<std::unique_ptr<Object>> m_destroyed;
    Subscription m_endOfFrame;
    std::unique_ptr<Object> m_root;
};

}
