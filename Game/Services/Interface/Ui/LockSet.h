#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>

namespace Game::Services::Ui {

enum class LockState : int32_t { Locked, Unlocked };

// A lock that several parts of the game can hold, each under its own name.
class LockSet {
public:
    explicit LockSet(std::function<void(LockState)> onChanged = {}) : m_onChanged(std::move(onChanged)) {}

    void Lock(std::string holder) {
        if (m_locks.insert(std::move(holder)).second && m_locks.size() == 1) Report(LockState::Locked);
    }
    void Unlock(const std::string& holder) {
        if (m_locks.erase(holder) > 0 && m_locks.empty()) Report(LockState::Unlocked);
    }
    void SetLocked(const std::string& holder, bool isLocked) { isLocked ? Lock(holder) : Unlock(holder); }
    void UnlockAll() {
        if (m_locks.empty()) return;
        m_locks.clear();
        Report(LockState::Unlocked);
    }

private:
    void Report(LockState state) const {
        if (m_onChanged) m_onChanged(state);
    }

    std::function<void(LockState)> m_onChanged;
    std::set<std::string> m_locks;
};

}
