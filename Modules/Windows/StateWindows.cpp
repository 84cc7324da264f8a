#include "Modules/Windows/StateWindows.h"

#include <stdexcept>

#include "Modules/Windows/WindowsService.h"

namespace Velmora::Windows {

using Engine::Task;

struct StateWindows::Activity {
    Memory::MemoryContext memory;
    std::map<std::string, WindowsInstanceToken> windows;
};

StateWindows::StateWindows(WindowsService& service, Logging::ILogger& logger, const Engine::ErrorReporter& errors)
    : m_service(service), m_logger(logger), m_work(errors) {}

StateWindows::Activity& StateWindows::CurrentActivity() const {
    if (!m_activity) throw std::logic_error("No any memory activity started in state");
    return *m_activity;
}

Task<> StateWindows::ShowAsync(WindowRegistrationId id) {
    CurrentActivity();
    co_await m_work.Join(Show(m_activity, std::move(id), {}, false));
}

Task<> StateWindows::ShowAsync(WindowRegistrationId id, AnyPayload payload) {
    CurrentActivity();
    co_await m_work.Join(Show(m_activity, std::move(id), std::move(payload), true));
}

Task<> StateWindows::Show(std::shared_ptr<Activity> activity, WindowRegistrationId id, AnyPayload payload, bool hasPayload) {
    auto opening = hasPayload ? m_service.ShowAsync(id, std::move(payload), activity->memory)
                              : m_service.ShowAsync(id, activity->memory);
    WindowsInstanceToken token = co_await opening;
    if (!token) co_return;
    if (activity == m_activity) {
        activity->windows.emplace(id.Id(), std::move(token));
    } else {
        // The state has ended while the window was opening. No other code would close the window.
        co_await token.CloseAsync();
    }
}

bool StateWindows::IsRecorded(const WindowRegistrationId& id) const {
    return m_activity && m_activity->windows.contains(id.Id());
}

Task<> StateWindows::CloseAsync(WindowRegistrationId id) {
    auto& windows = CurrentActivity().windows;
    const auto found = windows.find(id.Id());
    if (found == windows.end()) co_return;
    WindowsInstanceToken token = std::move(found->second);
    windows.erase(found);
    co_await token.CloseAsync();
}

Task<> StateWindows::CloseAllAsync() {
    CurrentActivity();
    return CloseAll(m_activity);
}

Task<> StateWindows::CloseAll(std::shared_ptr<Activity> activity) {
    std::vector<std::string> ids;
    for (const auto& [id, token] : activity->windows) ids.push_back(id);
    std::exception_ptr failure;
    for (const std::string& id : ids) {
        const auto found = activity->windows.find(id);
        if (found == activity->windows.end()) continue;
        WindowsInstanceToken token = found->second;
        try {
            co_await token.CloseAsync();
            activity->windows.erase(id);
        } catch (...) {
            if (!failure) failure = std::current_exception();
        }
    }
    if (failure) std::rethrow_exception(failure);
}

void StateWindows::StartActivity(Memory::MemoryContext stateMemoryContext) {
    if (m_activity) throw std::logic_error("State Memory Activity already started");
    m_activity = std::make_shared<Activity>(std::move(stateMemoryContext));
}

void StateWindows::StopActivity() {
    if (!m_activity) throw std::logic_error("State Memory Activity already stopped");
    const auto activity = std::exchange(m_activity, nullptr);
    if (activity->windows.empty()) return;
    std::string ids;
    for (const auto& [id, token] : activity->windows) ids += (ids.empty() ? "" : ", ") + id;
    m_logger.Error("State Activity was stopped but memory has unresolved windows: {0}", ids);
    m_work.Run(CloseAll(activity));
}

Task<> StateMemoryActivityHookBase::BeforeEnterAsync(Memory::MemoryContext memory, Engine::CancellationToken) {
    m_windows.StartActivity(std::move(memory));
    co_return;
}

Task<> StateMemoryActivityHookBase::AfterExitAsync(Engine::CancellationToken) {
    m_windows.StopActivity();
    co_return;
}

}
