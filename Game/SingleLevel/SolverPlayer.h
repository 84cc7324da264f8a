#pragma once

#include "Game/Session/PlayedLevel.h"
#include "Game/SingleLevel/TouchPlayer.h"

namespace Game::SingleLevel {

// Plays the current level automatically, by simulated touches.
class SolverPlayer : Engine::ServiceUser {
public:
    explicit SolverPlayer(Engine::Container& services);

private:
    void PlayOn();
    std::optional<Core::MoveData> NextMove();
    void ForgetPlan();

    const Session::CurrentLevel& m_table = Get();
    Session::PlayedLevel* m_level = nullptr;
    std::optional<TouchPlayer> m_hand;
    std::vector<Core::MoveData> m_moves;
    size_t m_nextMove = 0;
    bool m_isMoveDone = false;
    int m_lastSteps = 0;
    Engine::Subscription m_update;
};

}
