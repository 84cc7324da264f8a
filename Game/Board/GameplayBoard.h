/*
 * Bundles what one board needs while a level runs: the context, the view world with its event
 * queues, the board's view, the card factory, the table and the hint animation. Questions about
 * queues and playing feedback go straight to the view world, so a caller needs only the
 * IGameplayBoard interface for them.
 */
#pragma once

#include <memory>

#include "Game/Board/BoardContext.h"
#include "Game/Board/Hints/HintAnimation.h"
#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Gameplay/IGameplayBoard.h"

namespace Game::Board {

class GameplayBoard : public Core::IGameplayBoard {
public:
    explicit GameplayBoard(const BoardContext& context);
    ~GameplayBoard() override;

    /* View and Table dereference without a check, so call them only while the view exists and the
       table has been created. */
    BoardView& View() { return *m_view; }
    ViewWorld& World() { return m_world; }
    Tabletop& Table() { return *m_table; }
    void StopHints();

    void CreateViewSystems(Core::SystemList& viewSystems, const Core::GameplayWorlds& worlds) override;
    void CreateObservableSystems(Core::SystemList& observableSystems, const Core::GameplayWorlds& worlds) override;

    void CleanSwapEventQueues() override { m_world.CleanSwapEventQueues(); }
    bool IsEventQueueEmpty() const override { return m_world.IsEventQueueEmpty(); }

    bool HasPlayingFeedback() const override { return m_world.HasPlayingFeedback(); }
    int32_t VisualFeedbackShows() const override;
    int32_t PlayedTime() const override;
    int32_t PaidRestoreCount() const override;
    void SetOnlyRestoreStockAvailable(bool isAvailable) override;

private:
    BoardContext m_context;
    ViewWorld m_world;
    Engine::Handle<BoardView> m_view;
    CardFactory m_factory;
    std::unique_ptr<Tabletop> m_table;
    /* Declared after the table because members are destroyed in reverse order: the animation keeps
       a reference to the table. */
    std::unique_ptr<HintAnimation> m_hintAnimation;
    double m_startTime;
};

}
