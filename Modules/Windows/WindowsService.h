#pragma once

#include <optional>
#include <vector>

#include "Engine/Composition/Container.h"
#include "Engine/Events/DisposableAction.h"
#include "Engine/Objects/Handle.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Windows/NativeBackButton.h"
#include "Modules/Windows/WindowFactories.h"
#include "Modules/Windows/WindowsInstanceToken.h"

namespace Velmora::Windows {

// Those who want to know that the back key met a window which ignores it.
struct NavigationDispatcher {
    Engine::Signal<> ignoringWindowHappened;
};

class WindowsServiceScope;

// Opens and closes windows. Screens use StateWindows, which closes what they forget; this is for windows that outlast the
// state that the application is in.
class WindowsService : public Engine::Mortal, public Engine::Activity {
public:
    explicit WindowsService(Engine::Container& services);
    ~WindowsService() override;

    // Ends everything that is open, without a farewell. Nothing opens afterwards.
    void Stop() override;

    bool IsWindowIdRegistered(const WindowRegistrationId& id) const { return m_storage.TryGet(id) != nullptr; }

    // Ends when the window has arrived. The token is empty if it was refused; the log says why. `memory` is how long what the
    // view needs is kept, and `type` puts the window on another layer than its own. A caller who leaves takes a window that is
    // still arriving with him.
    Engine::Task<WindowsInstanceToken> ShowAsync(WindowRegistrationId id, Memory::MemoryContext memory,
                                                 std::optional<WindowType> type = {});
    Engine::Task<WindowsInstanceToken> ShowAsync(WindowRegistrationId id, AnyPayload payload, Memory::MemoryContext memory,
                                                 std::optional<WindowType> type = {});

    // Ends when the window has gone. That happens also if the caller leaves, or if something of it fails.
    Engine::Task<> CloseAsync(WindowRegistrationId id);

    // The same for those who cannot wait for it.
    void CloseInBackground(WindowsInstanceToken window) { m_work.Run(Carry(std::move(window))); }

    // For a window without a template of its own. Nothing if there is no such window.
    std::optional<WindowsServiceScope> BeginDynamicScope(const WindowRegistrationId& id, Assets::AssetReference reference);

    // The ids of all that are open, in the order in which they opened.
    std::vector<std::string> OpenWindows() const;
    // Whether one of them lies over the screen.
    bool IsPopupOpen() const;

private:
    friend class WindowsServiceScope;
    friend class WindowsInstanceToken;
    struct WindowData;
    using Window = std::shared_ptr<WindowData>;

    const WindowsRegistration* GetRegistration(const WindowRegistrationId& id) const;
    Engine::Task<WindowsInstanceToken> Show(WindowRegistrationId id, WindowsRegistration registration, AnyPayload payload,
                                            Memory::MemoryContext memory, std::optional<WindowType> type);
    Engine::Task<> Close(Window window);
    static Engine::Task<> Carry(WindowsInstanceToken window) { co_await window.CloseAsync(); }
    // What has left the screen goes when nothing of it is at work any more.
    Engine::Task<> Forget(Window window);
    static void Dispose(WindowData& window);

    Window Find(const std::string& id) const;
    void Open(const Window& window);
    void TakeOff(const Window& window);
    std::vector<WindowType> TypesOnStack() const;
    void CloseFirst();

    Logging::ILogger& m_logger;
    Engine::Frame& m_frame;
    WindowsRegistrationStorage& m_storage;
    NavigationDispatcher& m_dispatcher;
    WindowPresenterFactory m_presenters;
    WindowViewFactory m_views;

    std::vector<Window> m_windows;  // all that there are
    std::vector<Window> m_stack;    // the open ones, the newest last
    bool m_hasStopped = false;
    Engine::Subscription m_backButton;
    Engine::TaskScope m_work;
};

// Opens one window with a template that somebody brings, for as long as this exists.
class WindowsServiceScope {
public:
    Engine::Task<WindowsInstanceToken> ShowAsync(Memory::MemoryContext memory);
    Engine::Task<WindowsInstanceToken> ShowAsync(AnyPayload payload, Memory::MemoryContext memory);

    // Throws std::logic_error if a window is still open.
    void Dispose();

private:
    friend class WindowsService;
    WindowsServiceScope(WindowsService& service, WindowRegistrationId id, WindowsRegistration registration)
        : m_service(service), m_id(std::move(id)), m_registration(std::move(registration)) {}

    WindowsService& m_service;
    WindowRegistrationId m_id;
    WindowsRegistration m_registration;
    std::vector<WindowsInstanceToken> m_tokens;
};

}
