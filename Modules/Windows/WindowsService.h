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

// Its signal fires when the player presses the back key on a window that ignores it.
struct NavigationDispatcher {
    Engine::Signal<> ignoringWindowHappened;
};

class WindowsServiceScope;

// Opens and closes windows. Most windows should close when the application's state changes: open them with StateWindows
// instead.
class WindowsService : public Engine::HandleTarget, public Engine::Activity {
public:
    explicit WindowsService(Engine::Container& services);
    ~WindowsService() override;

    void Stop() override;

    bool IsWindowIdRegistered(const WindowRegistrationId& id) const { return m_storage.TryGet(id) != nullptr; }

    // Ends when the window is open. The token is empty if the window cannot be opened; the reason is logged. Errors of
    // the presenter and the view are thrown. The view's assets are loaded into `memory`. `type` replaces the type that
    // the view defines. If the caller is destroyed while the window is opening, the window is removed.
    Engine::Task<WindowsInstanceToken> ShowAsync(WindowRegistrationId id, Memory::MemoryContext memory,
                                                 std::optional<WindowType> type = {});
    Engine::Task<WindowsInstanceToken> ShowAsync(WindowRegistrationId id, AnyPayload payload, Memory::MemoryContext memory,
                                                 std::optional<WindowType> type = {});

    // The window closes even if the caller is destroyed meanwhile, or if the window's presenter or view throws an
    // error. A window that is still opening is not closed; the call logs an error.
    Engine::Task<> CloseAsync(WindowRegistrationId id);

    void CloseInBackground(WindowsInstanceToken window) { m_work.Run(CloseWindowAsync(std::move(window))); }

    // For a window that is registered without a template. The returned scope opens it with the template `reference`.
    // Returns nullopt if the id is not registered.
    std::optional<WindowsServiceScope> BeginDynamicScope(const WindowRegistrationId& id, Assets::AssetReference reference);

    // The ids of all open windows, in the order in which their opening ended. One exception: a popup that opened while
    // a full screen was still opening is listed after that screen.
    std::vector<std::string> OpenWindows() const;
    // Whether the front window is a popup, not counting overlays, modal windows and short messages that let touches
    // through.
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
    static Engine::Task<> CloseWindowAsync(WindowsInstanceToken window) { co_await window.CloseAsync(); }
    // Destroys a window that was closed or could not open. Waits until all handlers and tasks of its presenter have
    // ended.
    Engine::Task<> Forget(Window window);
    static void Dispose(WindowData& window);

    Window Find(const std::string& id) const;
    void Open(const Window& window);
    void RemoveFromStack(const Window& window);
    std::vector<WindowType> TypesOnStack() const;
    void CloseFirst();

    Logging::ILogger& m_logger;
    Engine::Frame& m_frame;
    WindowsRegistrationStorage& m_storage;
    NavigationDispatcher& m_dispatcher;
    WindowPresenterFactory m_presenters;
    WindowViewFactory m_views;

    std::vector<Window> m_windows;  // including those that are opening or closing
    std::vector<Window> m_stack;    // the open windows, in the order of OpenWindows
    bool m_hasStopped = false;
    Engine::Subscription m_backButton;
    Engine::TaskScope m_work;
};

class WindowsServiceScope {
public:
    Engine::Task<WindowsInstanceToken> ShowAsync(Memory::MemoryContext memory);
    Engine::Task<WindowsInstanceToken> ShowAsync(AnyPayload payload, Memory::MemoryContext memory);

    // Throws std::logic_error unless all windows were closed with the tokens of ShowAsync.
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
