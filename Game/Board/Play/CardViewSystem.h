#pragma once

#include "Game/Board/BoardContext.h"
#include "Game/Board/Moves/Hand.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Board {

// Passes the player's moves to the rules, and shows the results on the table.
class CardViewSystem : public Core::CoreSystem {
public:
    CardViewSystem(Core::LogicWorld& logicWorld, ViewWorld& viewWorld, Tabletop& table, AnimationScope animations,
                   const BoardContext& context);

    void Initialize() override;
    void ProcessQueue() override;
    void Destroy() override;

private:
    void ProcessViewEvent(CardViewEvent event, const CardViewEventData& payload);
    void ProcessCardEvent(Core::CardEvent event, const Core::CardEventData& payload);

    void PickUp(Core::CardHandle cardID);
    void Drop(const CardViewEventData& drop);
    void PutBack();
    void TapStock();
    void Draw();
    void RestoreStock();

    void ShowMove(const Core::CardEventData& move);
    void ShowMoveToHome(const Core::CardEventData& move);
    void ShowRefusal(const Core::CardEventData& move);
    void BlockOnNewBoard(Core::ContainerHandle containerID);
    void JoinPuzzle(const Core::CardEventData& move);
    void JoinPuzzleAfterMagnet(const Core::CardEventData& move);
    void CompleteCategory(Core::CardHandle categoryCardID, Core::ContainerHandle homeID);
    void EndCompletions();
    void ActivateJoker(const Core::CardEventData& joker);
    void HideRemovedCards();

    bool IsPlaying() const { return m_world.gameState.currentState == Core::GameplayState::Game; }
    void ShowDescription(std::string_view text);

    Core::LogicWorld& m_world;
    ViewWorld& m_viewWorld;
    Tabletop& m_table;
    AnimationScope m_animations;
    const BoardContext& m_context;
    Hand m_hand;
    std::vector<Core::CardHandle> m_dropped;
    std::vector<Core::CardHandle> m_completed;  // completed category cards that are still visible
    Engine::Subscription m_stockTapped;
    Engine::Subscription m_restoreAsked;
};

}
