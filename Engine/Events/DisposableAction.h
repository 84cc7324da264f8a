#pragma once

#include <functional>
#include <utility>

#include "Engine/Tasks/ErrorReporter.h"

namespace Engine {

// Calls a function once, in `Dispose` or in the destructor, to undo or release something.
class [[nodiscard]] DisposableAction {
public:
    DisposableAction() = default;
    explicit DisposableAction(std::function<void()> action) : m_action(std::move(action)) {}
    DisposableAction(DisposableAction&& other) noexcept : m_action(std::exchange(other.m_action, nullptr)) {}
    DisposableAction& operator=(DisposableAction&& other) noexcept {
        if (this != &other) {
            DisposeWithoutThrowing();
            m_action = std::exchange(other.m_action, nullptr);
        }
        return *this;
    }
    ~DisposableAction() { DisposeWithoutThrowing(); }

    void Dispose() {
        if (const auto action = std::exchange(m_action, nullptr)) action();
    }

private:
    void DisposeWithoutThrowing() noexcept {
        try {
            Dispose();
        } catch (...) {
            ErrorReporter::ReportFromCleanUp(std::current_exception());
        }
    }

    std::function<void()> m_action;
};

}
