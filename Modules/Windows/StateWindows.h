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

// The windows that belong to the state that the application is in. Screens open and close each other here; what is still
// open when the state ends, the state closes with `CloseAllAsync`.
class StateWindows {
public:
    StateWindows(WindowsService& service, Logging::ILogger& logger, const Engine::ErrorReporter& errors);

    // Ends when the window can be seen, or is refused. It opens also if the caller leaves.
    Engine::Task<> ShowAsync(WindowRegistrationId id);
    Engine::Task<> ShowAsync(WindowRegistrationId id, AnyPayload payload);

    // Ends when the window has gone. One that was not opened here stays.
    Engine::Task<> CloseAsync(WindowRegistrationId id);
    // Closes one after the other. The first error is thrown when all had their turn.
    Engine::Task<> CloseAllAsync();

    bool IsRecorded(const WindowRegistrationId& id) const;
    // Whether there is a state whose windows these are.
    bool IsActive() const { return m_activity != nullptr; }

    // A state begins and ends. A window that it leaves open is an error in the log, and is closed.
    void StartActivity(Memory::MemoryContext stateMemoryContext);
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

// Has the windows of states follow them. Whoever derives from it says which states.
class StateMemoryActivityHookBase : public States::StateHook {
public:
    explicit StateMemoryActivityHookBase(StateWindows& windows) : m_windows(windows) {}
    Engine::Task<> BeforeEnterAsync(Memory::MemoryContext memory, Engine::CancellationToken token) override;
    Engine::Task<> AfterExitAsync(Engine::CancellationToken token) override;

private:
    StateWindows& m_windows;
};

}
