/*
 * Records the exception that ends a coroutine as a task status, and throws it again for whoever
 * takes the result.
 */
#include "Engine/Tasks/Task.h"

namespace Engine::Detail {

void TaskState::unhandled_exception() {
    try {
        throw;
    } catch (const Cancelled&) {
        // m_error stays null, so code that checks Error() does not see a cancellation as an error.
        m_status = TaskStatus::Cancelled;
    } catch (...) {
        m_status = TaskStatus::Failed;
        m_error = std::current_exception();
    }
}

void TaskState::ThrowFailure() const {
    if (m_status == TaskStatus::Cancelled) throw Cancelled{};
    if (m_status == TaskStatus::Failed) std::rethrow_exception(m_error);
}

}
