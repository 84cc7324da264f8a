#include "Modules/Windows/Presenter.h"

#include "Modules/Windows/WindowsService.h"

namespace Velmora::Windows {

BasePresenter::BasePresenter(Engine::Container& services)
    : ServiceUser(services), m_errors(services.Get<Engine::Frame>().Errors()), m_work(m_errors), m_workWhileOpen(m_errors) {}

Engine::Task<> BasePresenter::CloseAsync() {
    // If StateWindows opens this window, it records the window just after `m_stage` has changed. `Until` checks
    // `m_stage` only once a frame, so `IsRecorded` is correct when `Until` ends.
    if (m_stage == Stage::Opening) co_await Get<Engine::Frame>().Until([this] { return m_stage != Stage::Opening; });
    const WindowRegistrationId id(m_windowId);
    if (m_stage == Stage::Released) {
        co_await m_closed.Wait();
    } else if (Windows().IsRecorded(id)) {
        co_await Windows().CloseAsync(id);
    } else {
        co_await Get<WindowsService>().CloseAsync(id);
    }
}

void BasePresenter::ReleaseKeptWhileOpen() {
    m_stage = Stage::Released;
    m_untilReleased.Dispose();
    m_workWhileOpen.EndAll();
}

void BasePresenter::ReleaseKeptUntilGone() {
    // If the application ends, tasks may still be running. They use members of derived classes, which are destroyed
    // before the members of this class.
    m_untilReleased.EndTasks();
    m_work.EndAll();
    m_untilDisposed.Dispose();
    m_life.reset();
}

}
