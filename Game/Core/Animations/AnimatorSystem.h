#pragma once

#include "Game/Core/Animations/AnimationWorld.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Core::inline Animations {

// Advances the animations of a level, once a frame. Stands last among the systems of the board.
class AnimatorSystem : public CoreSystem {
public:
    explicit AnimatorSystem(AnimationWorld& animationWorld) : m_animationWorld(animationWorld) {}

    void Initialize() override {}
    void ProcessFrame() override { m_animationWorld.Update(); }

private:
    AnimationWorld& m_animationWorld;
};

}
