#pragma once

#include <map>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::RewardFlights {

// Reactions to the flight of a reward: sounds, vibration and the update of its counter.
template <class TItem>
class RewardCallbacks {
public:
    virtual ~RewardCallbacks() = default;
    virtual Services::Rewards::RewardType RewardType() const = 0;
    virtual void ProcessStart(TItem&) {}
    // A reward flies as several small pictures, the tokens. Called when one of them has arrived.
    virtual void ProcessTokenUpdate(TItem&, [[maybe_unused]] int32_t tokenIndex, [[maybe_unused]] int32_t tokenCount) {}
    // Also called if the flight was cancelled. Must not throw, because a destructor calls it.
    virtual void ProcessFinish(TItem&) {}
};

template <class TProcess>
class RewardCallbacksProvider {
public:
    RewardCallbacksProvider(const std::vector<TProcess*>& processes, TProcess& fallback) : m_fallback(fallback) {
        for (TProcess* process : processes) m_processes[process->RewardType()] = process;
    }
    TProcess& Get(Services::Rewards::RewardType type) const {
        const auto found = m_processes.find(type);
        return found == m_processes.end() ? m_fallback : *found->second;
    }

private:
    std::map<Services::Rewards::RewardType, TProcess*> m_processes;
    TProcess& m_fallback;
};

}
