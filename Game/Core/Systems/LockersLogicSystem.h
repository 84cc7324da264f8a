#pragma once

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Systems {

// Collects the keys on cards and opens the lockers of the same colour. A key is collected when its card is uncovered,
// or when a magnet or hammer fetches it.
class LockersLogicSystem : public CoreSystem {
public:
    LockersLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext);

    void Initialize() override;
    void ProcessQueue() override;

private:
    void TryCollectKeyOf(CardHandle uncoveredCardID);
    void TryCollectKeyForLocker(LockerHandle lockerID, KeyHandle keyID, LockerEvent lockerEvent);
    std::optional<KeyHandle> FindKeyOfCard(CardHandle cardID) const;
    std::optional<LockerHandle> FindLockerOfColour(LockerType colour) const;

    LogicWorld& m_world;
    const LogicDataContext& m_logicContext;
};

}
