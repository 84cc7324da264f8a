#pragma once

#include "Game/Board/BoardContext.h"
#include "Game/Board/GameplaySignals.h"
#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Board {

// Connects the rules with the window around the board and with the code that runs the level.
class GameStateViewSystem : public Core::CoreSystem {
public:
    GameStateViewSystem(Core::LogicWorld& logicWorld, ViewWorld& viewWorld, const Core::AnimationWorld& animationWorld,
                        Tabletop& table, const BoardContext& context);

    void Initialize() override;
    void ProcessQueue() override;
    void ProcessFrame() override;
    void Destroy() override;

protected:
    // The space to keep free beside the columns, in board units. It is the sum of both sides.
    virtual float ExtraWidth() const { return 0; }

private:
    void FitToChangedScreen();
    void ShowTutorials();
    void ProcessStateEvent(Core::GameplayState event, const Core::GamePlayEventData& payload);
    void ProcessCardEvent(Core::CardEvent event, const Core::CardEventData& payload);

    void ProcessUndoRequest();
    std::string_view FindUndoBlocker() const;
    void ProcessWildJokerRequest(int playStack);
    void SendWildJokerSelectionData(bool isActive, const WildJokerSelectionAnswer& answer);
    bool CanTakeJoker(const Core::ContainerEntity& playStack) const;

    void ShowSteps();
    void ShowBoosterStates();
    void SetCardsTouchable(bool isTouchable);
    bool CanUndo() const { return !m_world.undo.undoStack.empty(); }

    Core::LogicWorld& m_world;
    ViewWorld& m_viewWorld;
    const Core::AnimationWorld& m_animationWorld;
    Tabletop& m_table;
    const BoardContext& m_context;
    std::vector<Engine::Subscription> m_subscriptions;
    GameplayWindowParameters m_windowParameters;
    float m_aspect = 0;
    bool m_hasJustUndone = false;
};

}
