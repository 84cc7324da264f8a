#include "Game/Board/GameplayBoard.h"

#include "Engine/Application/Application.h"
#include "Game/Board/Boosters/StarterBoosterViewSystem.h"
#include "Game/Board/Classic/CardViewAnimatorSystem.h"
#include "Game/Board/Events/CascadeEventsViewSystem.h"
#include "Game/Board/Events/InGameStreakViewSystem.h"
#include "Game/Board/Feedback/FeedbackViewSystem.h"
#include "Game/Board/GameplaySignals.h"
#include "Game/Board/GoldenCards/GoldenCardViewSystem.h"
#include "Game/Board/Haptics/HapticViewSystem.h"
#include "Game/Board/Hints/HintViewSystem.h"
#include "Game/Board/Hints/MissedValidMoveHintViewSystem.h"
#include "Game/Board/Lockers/LockersViewSystem.h"
#include "Game/Board/NewLook/CardStackAnimationOrchestrator.h"
#include "Game/Board/NewLook/CardViewAnimatorSystemNewUI.h"
#include "Game/Board/Observers/AnalyticsObservableSystem.h"
#include "Game/Board/Observers/TutorialAnalyticsSystem.h"
#include "Game/Board/Play/AudioViewSystem.h"
#include "Game/Board/Play/CardViewSystem.h"
#include "Game/Board/Play/GameStateViewSystem.h"
#include "Game/Board/Table/BoardFitting.h"
#include "Game/Board/Tutorial/FirstTutorialViewSystem.h"
#include "Game/Services/Connections/Analytics/GameplayAnalyticsProvider.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Board {

using Core::AddSystem;

GameplayBoard::GameplayBoard(const BoardContext& context)
    : m_context(context),
      m_view(context.application.templates
                 .Create("Board/Board", context.application.world.Root(), {{"look", NameOf(context.look)}})
                 .Get<BoardView>()),
      m_factory(
          context.application.templates, context.pictures, context.look,
          context.configuration.animationsConfig.flipAnimationEnable ? CardFactory::Flip::Long : CardFactory::Flip::Plain),
      m_startTime(context.application.frame.Time()) {
    m_context.application.SetCamera(m_view->camera.Get());
}

GameplayBoard::~GameplayBoard() {
    if (m_view) m_view->Owner().Destroy();
}

void GameplayBoard::CreateViewSystems(Core::SystemList& viewSystems, const Core::GameplayWorlds& worlds) {
    const Core::LogicDataContext& logic = m_context.logic;
    Engine::Templates& templates = m_context.application.templates;
    Engine::Tweens& tweens = m_context.application.tweens;
    IGameWindowView& window = m_context.window;
    Services::Audio::AudioSourceManager& audio = m_context.audio;
    auto& haptics = m_context.signals.hapticSignal;
    Core::LogicWorld& world = worlds.logicWorld;
    const auto scope = [&](AnimationOrder order) {
        return AnimationScope(worlds.animationWorld, m_context.application.frame, order);
    };
    const AnimationScope animations = scope(AnimationOrder::BaseGameplay);

    const Core::Levels::LevelDto& level = *logic.levelData;
    m_view->AddSlots(templates, m_context.look, level.gameplay.slotsDefault + level.gameplay.slotsRewarded,
                     static_cast<int>(level.layout.playStacksSize.size()));
    FitToScreen(*m_view, window.RequestGameplayWindowParameters(), m_context.look);
    m_table = std::make_unique<Tabletop>(world, m_world, *m_view, m_factory, animations, m_context.application.frame, window,
                                         m_context.look);
    m_hintAnimation = std::make_unique<HintAnimation>(*m_table, m_context.look, tweens, templates);

    if (logic.IsAnyStarterBoosterAvailable()) {
        AddSystem<StarterBoosterViewSystem>(viewSystems, world, *m_table, scope(AnimationOrder::StarterBooster),
                                            scope(AnimationOrder::HammerFly), templates, audio, haptics);
    }
    if (m_context.look == Look::New) {
        AddSystem<NewLook::CardStackAnimationOrchestrator>(viewSystems, world, m_world, *m_table, m_context);
    }
    AddSystem<CardViewSystem>(viewSystems, world, m_world, *m_table, animations, m_context);
    AddSystem<GameStateViewSystem>(viewSystems, world, m_world, worlds.animationWorld, *m_table, m_context);
    if (m_context.look == Look::New) {
        AddSystem<NewLook::CardViewAnimatorSystemNewUI>(viewSystems, world, *m_table, logic);
    } else {
        AddSystem<Classic::CardViewAnimatorSystem>(viewSystems, world, *m_table, logic);
    }
    AddSystem<LockersViewSystem>(viewSystems, world, m_world, *m_table, animations, tweens, templates,
                                 m_context.signals.onKeyCollectedAnim);
    AddSystem<AudioViewSystem>(viewSystems, world, m_world, audio);

    AddSystem<HapticViewSystem>(viewSystems, world, m_world, haptics);
    AddSystem<HintViewSystem>(viewSystems, world, m_world, *m_table, *m_hintAnimation, window);
    if (m_context.missedValidMoveHints.IsAvailable(logic.LevelNumber())) {
        AddSystem<MissedValidMoveHintViewSystem>(viewSystems, world, m_world, worlds.animationWorld,
                                                 scope(AnimationOrder::WasteBounce), *m_table,
                                                 m_context.missedValidMoveHints, window, audio);
    }
    if (logic.isCascadeEventAvailable && m_context.cascadeEvent) {
        AddSystem<CascadeEventsViewSystem>(viewSystems, world, *m_table, scope(AnimationOrder::CascadeCrowns), templates,
                                           *m_context.cascadeEvent, m_context.signals);
    }
    if (logic.isCascadeEventAvailable) {
        AddSystem<GoldenCardViewSystem>(viewSystems, world, *m_table, scope(AnimationOrder::GoldenCard), templates, window,
                                        audio, haptics);
    }
    if (logic.IsInGameStreakAvailable()) {
        AddSystem<InGameStreakViewSystem>(viewSystems, world, m_world, logic.inGameStreakConfig, window);
    }
    if (worlds.tutorialWorld && level.meta.tutorialType == Core::Levels::TutorialType::General) {
        AddSystem<FirstTutorialViewSystem>(viewSystems, world, m_world, *worlds.tutorialWorld, *m_table, *m_hintAnimation,
                                           window);
    }
    AddSystem<FeedbackViewSystem>(viewSystems, world, m_world, *m_table, scope(AnimationOrder::FeedbackHook),
                                  m_context.configuration.coreVisualFeedback, tweens, templates,
                                  level.stats.visualFeedbackShows);
}

void GameplayBoard::CreateObservableSystems(Core::SystemList& observableSystems, const Core::GameplayWorlds& worlds) {
    if (m_context.analytics) {
        AddSystem<AnalyticsObservableSystem>(observableSystems, worlds.logicWorld, m_world, m_context.logic,
                                             m_context.configuration.dynamicDifficultyConfig, m_context.signals,
                                             *m_context.analytics);
    }
    if (m_context.analytics && worlds.tutorialWorld) {
        AddSystem<TutorialAnalyticsSystem>(observableSystems, *worlds.tutorialWorld, *m_context.analytics);
    }
}

void GameplayBoard::StopHints() {
    if (m_hintAnimation) m_hintAnimation->Stop();
}

int32_t GameplayBoard::VisualFeedbackShows() const { return m_world.feedbackStateEntity.Ref().totalShows; }

int32_t GameplayBoard::PaidRestoreCount() const {
    const auto* services = m_context.analytics;
    return services && services->paidRestoreCount ? services->paidRestoreCount() : 0;
}

int32_t GameplayBoard::PlayedTime() const {
    // Use the stopwatch if there is one, because it excludes pauses.
    if (m_context.analytics) return static_cast<int32_t>(m_context.analytics->levelStopWatch.ElapsedTime());
    const double seconds = m_context.application.frame.Time() - m_startTime;
    return m_context.logic.levelData->stats.playedTime + static_cast<int32_t>(seconds);
}

void GameplayBoard::SetOnlyRestoreStockAvailable(bool isAvailable) {
    m_context.signals.onlyRestoreStockAvailable.SetValue(isAvailable);
}

}
