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

// What lies on the table, for those who look on: tools and tests. Null between two levels.
struct LevelOnTable {
    PlayedLevel* level = nullptr;
};

// One level while it is played: its rules, its board, and what the two tell the session. All of it goes with this object.
class PlayedLevel : Engine::ServiceUser {
public:
    PlayedLevel(Engine::Container& services, LevelLaunchPlan plan, Board::IGameWindowView& window);
    ~PlayedLevel();

    // Deals the cards. Until then the table lies there and waits.
    void Begin();

    Board::GameplaySignals& Signals() { return m_signals; }
    Board::GameplayBoard& Board() const { return *m_board; }
    Core::CoreGameplayController& Rules() const { return *m_rules; }
    Coordinators::PaidRestoreBubbleCoordinator& Restores() { return *m_restores; }

    // As it stands.
    Core::Levels::LevelDto Now() const;

    // Keeps a subscription of the session for as long as the level is played.
    void Keep(Engine::Subscription subscription) { m_subscriptions.push_back(std::move(subscription)); }

private:
    Core::LogicDataContext MakeLogic();
    void DrawFlights();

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
