#include "Game/Flow/StateTransitions.h"

#include "Game/Flow/States.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Session/MiniGames.h"

namespace Game::Flow {

using Engine::Task;
using Velmora::States::IStatesService;

Task<> StateTransitionService::ChangeState(TransitionTriggerId trigger) {
    for (IStateTransitionHandler* handler : Services().All<IStateTransitionHandler>()) {
        if (handler->StateHandlerId() == m_active) co_return co_await handler->ExecuteAsync(trigger);
    }
    Get<Velmora::Logging::IGlobalLogger>().Error("{0} No handler found for type {1}", "[StateTransitionService]",
                                                 m_active.Id());
}

namespace {

using namespace GeneralTransitionTriggersNames;
using Game::Services::Saves::UserData;
using Game::Services::Saves::UserDataService;

class TransitionHandler : public IStateTransitionHandler, protected Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

protected:
    template <class State>
    Task<> Enter() {
        return Get<IStatesService>().EnterAsync<State>();
    }
};

class GameLogoTransitionHandler : public TransitionHandler {
    using TransitionHandler::TransitionHandler;
    StateId StateHandlerId() const override { return GeneralStatesNames::Logo; }
    Task<> ExecuteAsync(TransitionTriggerId trigger) override {
        if (trigger != BootCompletedSuccess) co_return;
        if (const auto* start = Services().Try<StartLevel>()) {
            Prepare(Get<UserDataService>().Data(), start->index);
            co_await Enter<GameplayState>();
        } else {
            co_await Enter<StartupLoadingState>();
        }
    }

    static void Prepare(UserData& player, int32_t level) {
        player.userProgress.currentLevel = level;
        player.jokerTutorialData.tutorialShownNew = true;
        player.lockersTutorialData.isTutorialShown = true;
        player.orderedCategoryTutorialData.isTutorialShown = true;
        player.puzzleCardTutorialData.isTutorialShown = true;
        player.cascadeEventsData.persistentData.isGoldenCardTutorialShown = true;
        player.inGameStreakData.shouldShowInGameStreakTutorial = false;
    }
};

class StartupLoadingTransitionHandler : public TransitionHandler {
    using TransitionHandler::TransitionHandler;
    StateId StateHandlerId() const override { return LoadingStatesIds::StartupLoading; }
    Task<> ExecuteAsync(TransitionTriggerId trigger) override {
        if (trigger != LoadingTransitionTriggers::StartupLoadingCompleted) co_return;
        const auto& player = Get<Services::Saves::UserDataService>().Data();
        if (Services::Saves::IsCurrentLevelTutorial(player)) {
            co_await Enter<GameplayState>();
        } else {
            co_await Enter<MenuState>();
        }
    }
};

class CustomMenuTransitionHandler : public TransitionHandler {
    using TransitionHandler::TransitionHandler;
    StateId StateHandlerId() const override { return GeneralStatesNames::Menu; }
    Task<> ExecuteAsync(TransitionTriggerId trigger) override {
        if (trigger == StartGameClicked) co_await Enter<GameplayState>();
        if (trigger == TransitionTriggers::MiniGameEnter) co_await Enter<MiniGameState>();
    }
};

class GameGameplayTransitionHandler : public TransitionHandler {
    using TransitionHandler::TransitionHandler;
    StateId StateHandlerId() const override { return GeneralStatesNames::Gameplay; }
    Task<> ExecuteAsync(TransitionTriggerId trigger) override {
        if (trigger != BackToMenu) co_return;
        // If an event shows the level's result in its mini-game, the mini-game opens instead of the main screen.
        if (Get<Session::MiniGameService>().TryResume()) {
            co_await Enter<MiniGameState>();
        } else {
            co_await Enter<MenuState>();
        }
    }
};

class MiniGameTransitionHandler : public TransitionHandler {
    using TransitionHandler::TransitionHandler;
    StateId StateHandlerId() const override { return GameStatesIds::MiniGame; }
    Task<> ExecuteAsync(TransitionTriggerId trigger) override {
        if (trigger == TransitionTriggers::MiniGameExit) co_await Enter<MenuState>();
    }
};

}

void InstallStateTransitions(Engine::Container& container) {
    Register<StateTransitionService>(container);
    Register<GameLogoTransitionHandler, IStateTransitionHandler>(container);
    Register<StartupLoadingTransitionHandler, IStateTransitionHandler>(container);
    Register<CustomMenuTransitionHandler, IStateTransitionHandler>(container);
    Register<GameGameplayTransitionHandler, IStateTransitionHandler>(container);
    Register<MiniGameTransitionHandler, IStateTransitionHandler>(container);
}

}
