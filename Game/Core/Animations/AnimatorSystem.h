/*
 * Connects an AnimationWorld to the frame loop: one ProcessFrame call makes one Update. The world
 * is only referenced, so it must outlive the system.
 */
#pragma once

#include "Game/Core/Animations/AnimationWorld.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Core::inline Animations {

// Runs after all other view systems.
class AnimatorSystem : public CoreSystem {
public:
    explicit AnimatorSystem(AnimationWorld& animationWorld) : m_animationWorld(animationWorld) {}

    void Initialize() override {}
    void ProcessFrame() override { m_animationWorld.Update(); }

private:
    AnimationWorld& m_animationWorld;
};

}
