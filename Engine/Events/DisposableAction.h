#pragma once

#include <functional>
#include <utility>

namespace Engine {

// Runs a function once, when it is disposed or goes: the way to give something back for whoever took it.
class [[nodiscard]] DisposableAction {
public:
    DisposableAction() = default;
    explicit DisposableAction(std::function<void()> action) : m_action(std::move(action)) {}
    DisposableAction(DisposableAction&& other) noexcept : m_action(std::exchange(other.m_action, nullptr)) {}
    DisposableAction& operator=(DisposableAction&& other) noexcept {
        if (this != &other) {
            Dispose();
            m_action = std::exchange(other.m_action, nullptr);
        }
        return *this;
    }
    ~DisposableAction() { Dispose(); }

    void Dispose() {
        if (const auto action = std::exchange(m_action, nullptr)) action();
    }

private:
    std::function<void()> m_action;
};

}
