#pragma once

#include "Engine/Objects/Templates.h"
#include "Game/Board/Effects/Effect.h"
#include "Game/Board/GameplaySignals.h"
#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Board {

class LockersViewSystem : public Core::CoreSystem {
public:
    LockersViewSystem(Core::LogicWorld& logicWorld, const ViewWorld& viewWorld, Tabletop& table, AnimationScope animations,
                      Engine::Tweens& tweens, Engine::Templates& templates,
                      Engine::Signal<const AnimationSignalData&>& keyFlights)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_table(table), m_animations(animations), m_tweens(tweens),
          m_templates(templates), m_keyFlights(keyFlights) {}

    void Initialize() override { UpdateLockersView(); }
    void ProcessQueue() override;
    void Destroy() override { StopKeys(); }

private:
    void UpdateLockersView();
    void UpdateLockerView(Core::LockerHandle lockerID);
    void UpdateKeyView(Core::KeyHandle keyID);

    void HandleKeyCollecting(const Core::LockerEventData& collected);
    void FlyKey(const Core::LockerEventData& collected);
    void HandleHammerKeyCollecting(const Core::LockerEventData& collected);
    void ApplyLockerCollectedResult(const Core::LockerEventData& collected);
    void Break(const Core::LockerEventData& opened);
    void StopKeys() { m_keyFlights.Fire({.stopAnim = true}); }

    void Refuse(Core::CardHandle cardID);
    Card& LockedCard(Core::LockerHandle lockerID) { return m_table.CardOf(m_world.lockerEntities[lockerID].cardID); }

    Core::LogicWorld& m_world;
    const ViewWorld& m_viewWorld;
    Tabletop& m_table;
    AnimationScope m_animations;
    Engine::Tweens& m_tweens;
    Engine::Templates& m_templates;
    Engine::Signal<const AnimationSignalData&>& m_keyFlights;
    std::vector<Engine::Handle<Effect>> m_breakingLocks;
};

}
