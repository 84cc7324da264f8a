#include "Game/Board/GameplayBoard.h"

#include "Engine/Application/Application.h"
#include "Game/Board/Classic/AudioViewSystem.h"
#include "Game/Board/Classic/CardViewAnimatorSystem.h"
#include "Game/Board/Classic/CardViewSystem.h"
#include "Game/Board/Classic/GameStateViewSystem.h"

namespace Game::Board {

GameplayBoard::GameplayBoard(const BoardContext& context)
    : m_context(context),
      m_view(context.application.templates
                 .Create("Board/Board", context.application.world.Root(), {{"look", NameOf(context.look)}})
                 .Get<BoardView>()),
      m_factory(context.application.templates, context.pictures, context.look),
      m_startTime(context.application.frame.Time()) {
    m_context.application.SetCamera(m_view->camera.Get());
}

GameplayBoard::~GameplayBoard() {
    if (m_view) m_view->Owner().Destroy();
}

void GameplayBoard::CreateViewSystems(Core::SystemList& viewSystems, const Core::GameplayWorlds& worlds) {
    const Core::Levels::LevelDto& level = *m_context.logic.levelData;
    m_view->AddSlots(m_context.application.templates, m_context.look,
                     level.gameplay.slotsDefault + level.gameplay.slotsRewarded,
                     static_cast<int>(level.layout.playStacksSize.size()));
    const auto scope = [&](AnimationOrder order) {
        return AnimationScope(worlds.animationWorld, m_context.application.frame, order);
    };
    m_table = std::make_unique<Tabletop>(worlds.logicWorld, m_world, *m_view, m_factory,
                                         scope(AnimationOrder::BaseGameplay), m_context.look);

    const auto add = [&]<class System>(auto&&... parts) { viewSystems.push_back(std::make_unique<System>(parts...)); };
    add.operator()<Classic::CardViewSystem>(worlds.logicWorld, m_world, *m_table, scope(AnimationOrder::BaseGameplay),
                                            m_context);
    add.operator()<Classic::GameStateViewSystem>(worlds.logicWorld, m_world, worlds.animationWorld, *m_table, m_context);
    add.operator()<Classic::CardViewAnimatorSystem>(worlds.logicWorld, m_world, *m_table,
                                                    scope(AnimationOrder::DealingCards), m_context.logic);
    add.operator()<Classic::AudioViewSystem>(worlds.logicWorld, m_world, m_context.audio);
}

void GameplayBoard::CreateObservableSystems(Core::SystemList&, const Core::GameplayWorlds&) {}

int32_t GameplayBoard::VisualFeedbackShows() const { return m_world.feedbackStateEntity.Ref().totalShows; }

int32_t GameplayBoard::PlayedTime() const {
    const double seconds = m_context.application.frame.Time() - m_startTime;
    return m_context.logic.levelData->stats.playedTime + static_cast<int32_t>(seconds);
}

void GameplayBoard::SetOnlyRestoreStockAvailable(bool isAvailable) {
    m_context.signals.onlyRestoreStockAvailable.SetValue(isAvailable);
}

}
