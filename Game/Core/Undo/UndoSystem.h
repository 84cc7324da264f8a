#pragma once

#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Undo {

// Takes a snapshot of the level before every move, and restores it on request.
//
// The player can only undo the last move, and not if it completed a category or added a joker. A simulation that tries
// out moves can undo all of them.
//
// Runs first among the systems, so that it takes the snapshot before another system carries out the move.
class UndoSystem : public CoreSystem {
public:
    explicit UndoSystem(LogicWorld& logicWorld);

    void Initialize() override;
    void ProcessQueue() override;
    void Destroy() override;

private:
    bool IsSpeculative() const;

    void HandleCardPlaceRequest(const CardEventData& event);
    void HandleCardPlaced(const CardEventData& event);
    void RecordStock(const CardEventData& event, UndoType undoType);
    void CommitSingleStep(UndoSnapshot snapshot);
    void UseUndo();

    UndoSnapshot CaptureSnapshot(UndoType undoType, CardHandle cardID, ContainerHandle sourceContainerID,
                                 ContainerHandle targetContainerID);
    void RestoreSnapshot(const UndoSnapshot& snapshot);
    void RestoreGameState(const UndoSnapshot& snapshot);

    void DiscardPending();
    void ReturnStack();
    void ReturnSnapshot(UndoSnapshot& snapshot);

    LogicWorld& m_world;
};

}
