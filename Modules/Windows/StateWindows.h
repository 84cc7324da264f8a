#pragma once

#include <map>

#include "Engine/Tasks/TaskScope.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/States/StateHook.h"
#include "Modules/Windows/AnyPayload.h"
#include "Modules/Windows/WindowsInstanceToken.h"

namespace Velmora::Windows {

class WindowsService;

// The windows that belong to the current state of the application. Each state calls `CloseAllAsync` when it ends.
class StateWindows {
public:
    StateWindows(WindowsService& service, Logging::ILogger& logger, const Engine::ErrorReporter& errors);

    // Ends when the window is open, or when it cannot be opened. The window opens even if the caller is destroyed
    // meanwhile.
    Engine::Task<> ShowAsync(WindowRegistrationId id);
    Engine::Task<> ShowAsync(WindowRegistrationId id, AnyPayload payload);
    // For callers that do not wait. Errors are reported.
    void ShowInBackground(WindowRegistrationId id) { m_work.Run(ShowAsync(std::move(id))); }
    void ShowInBackground(WindowRegistrationId id, AnyPayload payload) {
        m_work.Run(ShowAsync(std::move(id), std::move(payload)));
    }

    // Ends when the window is no longer visible. Does nothing if the window is still opening, if it was not opened
    // through this class, or if this class is already closing it.
    Engine::Task<> CloseAsync(WindowRegistrationId id);
    // If a window fails to close, the others are still closed, and the first error is thrown at the end.
    Engine::Task<> CloseAllAsync();

    bool IsRecorded(const WindowRegistrationId& id) const;
    bool IsActive() const { return m_activity != nullptr; }

    void StartActivity(Memory::MemoryContext stateMemoryContext);
    // If some windows are still open, logs an error and closes them.
    void StopActivity();

private:
    struct Activity;

    Activity& CurrentActivity() const;
    Engine::Task<> Show(std::shared_ptr<Activity> activity, WindowRegistrationId id, AnyPayload payload, bool hasPayload);
    static Engine::Task<> CloseAll(std::shared_ptr<Activity> activity);

    WindowsService& m_service;
    Logging::ILogger& m_logger;
    std::shared_ptr<Activity> m_activity;
    Engine::TaskScope m_work;
};

class StateMemoryActivityHookBase : public States::StateHook {
public:
    explicit StateMemoryActivityHookBase(StateWindows& windows) : m_windows(windows) {}
    Engine::Task<> BeforeEnterAsync(Memory::MemoryContext memory, Engine::CancellationToken token) override;
    Engine::Task<> AfterExitAsync(Engine::CancellationToken token) override;

private:
    StateWindows& m_windows;
};

}
