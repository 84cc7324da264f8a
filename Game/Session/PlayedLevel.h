#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Board/Flights/GameplayAnimationsHandler.h"
#include "Game/Board/GameplayBoard.h"
#include "Game/Board/GameplaySignals.h"
#include "Game/Core/Gameplay/CoreGameplayController.h"
#include "Game/Services/Player/Boosters/StarterBoosterService.h"
#include "Game/Session/Coordinators/AdBreakCoordinator.h"
#include "Game/Session/Coordinators/PaidRestoreBubbleCoordinator.h"
#include "Game/Session/LevelBootstrapper.h"

namespace Game::Session {

class PlayedLevel;

// Gives tools and tests access to the current level.
struct CurrentLevel {
    PlayedLevel* level = nullptr;
};

class PlayedLevel : Engine::ServiceUser {
public:
    PlayedLevel(Engine::Container& services, LevelLaunchPlan plan, Board::IGameWindowView& window);
    ~PlayedLevel();

    // Starts the level: from now on, the rules are updated in every frame.
    void Begin();

    Board::GameplaySignals& Signals() { return m_signals; }
    Board::GameplayBoard& Board() const { return *m_board; }
    Core::CoreGameplayController& Rules() const { return *m_rules; }
    Coordinators::PaidRestoreBubbleCoordinator& Restores() { return *m_restores; }

    Core::Levels::LevelDto CurrentState() const;

    void Keep(Engine::Subscription subscription) { m_subscriptions.push_back(std::move(subscription)); }

private:
    Core::LogicDataContext MakeLogic();
    void CreateFlights();

    LevelLaunchPlan m_plan;
    Services::Boosters::LevelScopedStarterBoosterService m_starterBoosters;
    Core::LogicDataContext m_logic;
    Board::GameplaySignals m_signals;
    std::unique_ptr<Board::GameplayBoard> m_board;
    std::optional<Board::GameplayAnimationsHandler> m_flights;
    std::unique_ptr<Core::CoreGameplayController> m_rules;
    std::optional<Coordinators::PaidRestoreBubbleCoordinator> m_restores;
    std::optional<Coordinators::AdBreakCoordinator> m_adBreaks;
    std::vector<Engine::Subscription> m_subscriptions;
};

}
