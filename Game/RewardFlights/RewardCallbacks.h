#pragma once

#include <map>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::RewardFlights {

// What happens beside the flight of a reward: what is heard and felt, and the moment at which its counter counts it.
template <class TItem>
class RewardCallbacks {
public:
    virtual ~RewardCallbacks() = default;
    virtual Services::Rewards::RewardType RewardType() const = 0;
    virtual void ProcessStart(TItem&) {}
    // One of its tokens has arrived.
    virtual void ProcessTokenUpdate(TItem&, [[maybe_unused]] int32_t tokenIndex, [[maybe_unused]] int32_t tokenCount) {}
    // Comes also if the flight was cut off, so it must not throw.
    virtual void ProcessFinish(TItem&) {}
};

// Knows those of every reward. The last one registered for a type counts.
template <class TProcess>
class RewardCallbacksProvider {
public:
    // `others` is for types that have none of their own.
    RewardCallbacksProvider(const std::vector<TProcess*>& processes, TProcess& others) : m_others(others) {
        for (TProcess* process : processes) m_processes[process->RewardType()] = process;
    }
    TProcess& Get(Services::Rewards::RewardType type) const {
        const auto found = m_processes.find(type);
        return found == m_processes.end() ? m_others : *found->second;
    }

private:
    std::map<Services::Rewards::RewardType, TProcess*> m_processes;
    TProcess& m_others;
};

}
