/*
 * Declares the system that makes the device vibrate for events of the logic world and the view
 * world. It only reads both worlds and reports through the signal, so whoever listens there
 * decides what the device does.
 */
#pragma once

#include "Engine/Events/Signal.h"
#include "Game/Board/World/ViewWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"
#include "Platform/Haptics/Haptics.h"

namespace Game::Board {

class HapticViewSystem : public Core::CoreSystem {
public:
    HapticViewSystem(const Core::LogicWorld& logicWorld, const ViewWorld& viewWorld,
                     Engine::Signal<Platform::VibrationType>& haptics)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_haptics(haptics) {}

    void Initialize() override {}
    void ProcessQueue() override;

private:
    /* The overloads differ by the kind of event: this one takes events of the rules, the other one
       events of the view. */
    void PlayFor(Core::CardEvent event, const Core::CardEventData& payload);
    void PlayForPlacement(const Core::CardEventData& placement);
    void PlayFor(CardViewEvent event, const CardViewEventData& payload);

    const Core::LogicWorld& m_world;
    const ViewWorld& m_viewWorld;
    Engine::Signal<Platform::VibrationType>& m_haptics;
};

}
