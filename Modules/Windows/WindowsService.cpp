#include "Modules/Windows/WindowsService.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>

#include "Engine/Interface/Canvas.h"
#include "Engine/Objects/World.h"
#include "Modules/Windows/WindowStack.h"

namespace Velmora::Windows {

using Engine::Task;

namespace {

constexpr std::string_view Tag = "[WindowsService]";

}

struct WindowsService::WindowData {
    enum class State : uint8_t { Opening, Open, Closing, Leaving };

    std::string id;
    State state = State::Opening;
    double openingBegan = 0;
    double openingEnded = 0;
    std::string_view presenterType;
    WindowType type = WindowType::Fullscreen;
    std::shared_ptr<BasePresenter> presenter;
    Engine::Handle<WindowView> view;
};

struct WindowsInstanceToken::Opening {
    WindowsService& service;
    std::shared_ptr<const bool> isServiceAlive;
    WindowRegistrationId id;
    bool wasClosed = false;
};

WindowsInstanceToken::WindowsInstanceToken(WindowsService& service, WindowRegistrationId id)
    : m_opening(std::make_shared<Opening>(service, service.Life(), std::move(id))) {}

bool WindowsInstanceToken::WasClosed() const { return !m_opening || m_opening->wasClosed; }

Task<> WindowsInstanceToken::CloseAsync() {
    const auto opening = m_opening;
    if (!opening || std::exchange(opening->wasClosed, true) || !*opening->isServiceAlive) co_return;
    // The window may have closed itself, or the player may have closed it with the back key.
    if (opening->service.Find(opening->id.Id())) co_await opening->service.CloseAsync(opening->id);
}

WindowsService::WindowsService(Engine::Container& services)
    : m_logger(services.Get<Logging::IGlobalLogger>()), m_frame(services.Get<Engine::Frame>()),
      m_storage(services.Get<WindowsRegistrationStorage>()), m_dispatcher(services.Get<NavigationDispatcher>()),
      m_presenters(services), m_views(services),
      m_backButton(services.Get<NativeBackButtonProvider>().NativeBackButtonPressed.Subscribe([this] { CloseFirst(); })),
      m_work(m_frame.Errors()) {}

WindowsService::~WindowsService() { Stop(); }

void WindowsService::Stop() {
    if (std::exchange(m_hasStopped, true)) return;
    InvalidateHandles();
    m_backButton.End();
    m_work.EndAll();
    m_stack.clear();
    // Destroying a window can complete an Answer. The code that waits for the Answer then continues at once, so the
    // window is removed from the list before it is destroyed.
    while (!m_windows.empty()) {
        const Window last = std::move(m_windows.back());
        m_windows.pop_back();
        Dispose(*last);
        last->presenter.reset();
        if (last->view) last->view->Owner().Destroy();
    }
}

const WindowsRegistration* WindowsService::GetRegistration(const WindowRegistrationId& id) const {
    const auto* registration = m_storage.TryGet(id);
    if (!registration) m_logger.Error("{0} Can't find window registration for id {1}", Tag, id.Id());
    return registration;
}

WindowsService::Window WindowsService::Find(const std::string& id) const {
    const auto found = std::ranges::find_if(
        m_windows, [&](const Window& window) { return window->id == id && window->state != WindowData::State::Leaving; });
    return found == m_windows.end() ? nullptr : *found;
}

bool WindowsService::IsPopupOpen() const {
    const auto letsTouchesThrough = [](const Window& window) {
        const auto* group = window->view ? window->view->Owner().Get<Engine::CanvasGroup>() : nullptr;
        return group && !group->blocksTouches;
    };
    for (const Window& window : std::views::reverse(m_stack)) {
        if (window->type == WindowType::Fullscreen) return false;
        if (window->type == WindowType::Popup && !letsTouchesThrough(window)) return true;
    }
    return false;
}

std::vector<std::string> WindowsService::OpenWindows() const {
    std::vector<std::string> ids;
    for (const Window& window : m_stack) ids.push_back(window->id);
    return ids;
}

Task<WindowsInstanceToken> WindowsService::ShowAsync(WindowRegistrationId id, Memory::MemoryContext memory,
                                                     std::optional<WindowType> type) {
    const auto* registration = GetRegistration(id);
    if (!registration) co_return {};
    co_return co_await Show(std::move(id), *registration, {}, std::move(memory), type);
}

Task<WindowsInstanceToken> WindowsService::ShowAsync(WindowRegistrationId id, AnyPayload payload,
                                                     Memory::MemoryContext memory, std::optional<WindowType> type) {
    const auto* registration = GetRegistration(id);
    if (!registration) co_return {};
    if (!payload) {
        m_logger.Error("{0} Payload is null for id {1}", Tag, id.Id());
        co_return {};
    }
    co_return co_await Show(std::move(id), *registration, std::move(payload), std::move(memory), type);
}

Task<WindowsInstanceToken> WindowsService::Show(WindowRegistrationId id, WindowsRegistration registration,
                                                AnyPayload payload, Memory::MemoryContext memory,
                                                std::optional<WindowType> type) {
    using State = WindowData::State;
    if (m_hasStopped) co_return {};
    if (registration.isDynamic) {
        m_logger.Error("{0} Can't show window {1} with dynamic reference registration. Use \"BeginDynamicScope\"", Tag,
                       id.Id());
        co_return {};
    }
    if (const Window other = Find(id.Id())) {
        m_logger.Log(other->state == State::Opening ? Logging::LogLevel::Warning : Logging::LogLevel::Error, {},
                     "{0} Window with id {1} already opened", Tag, id.Id());
        co_return {};
    }

    const auto window = std::make_shared<WindowData>(id.Id());
    window->openingBegan = m_frame.Time(Engine::TimeKind::Unscaled);
    m_windows.push_back(window);
    // Removes the window if it does not open, because of an error or because the caller was destroyed.
    const Engine::DisposableAction giveUp([this, life = Life(), window] {
        if (!*life || window->state != State::Opening) return;
        m_work.Run(Forget(window));
        if (window->presenter) window->presenter->m_closed.SetValue();
    });
    const auto life = Life();
    window->presenterType = registration.presenterType->name;
    window->presenter = m_presenters.Create(registration);
    window->presenter->m_windowId = id.Id();
    window->view = co_await m_views.CreateAsync(registration, std::move(memory), type);
    if (!*life) throw Engine::Cancelled{};
    if (!window->view) {
        m_logger.Error("{0} Can't create view for id {1}", Tag, id.Id());
        co_return {};
    }
    window->type = type.value_or(window->view->windowType);

    BasePresenter& presenter = *window->presenter;
    WindowView& view = *window->view;
    presenter.Bind(view, payload);
    payload = {};
    view.PreInitialize();
    presenter.Initialize();
    view.Initialize();
    co_await view.ShowAsync();
    if (!*life || !window->view) throw Engine::Cancelled{};
    view.Unblock();
    view.AfterShow();
    Open(window);
    co_return WindowsInstanceToken(*this, std::move(id));
}

void WindowsService::Open(const Window& window) {
    window->openingEnded = m_frame.Time(Engine::TimeKind::Unscaled);
    // A popup that opened while this full screen was still opening stays in front of it.
    const auto place = std::ranges::find_if(m_stack, [&](const Window& other) {
        return window->type == WindowType::Fullscreen && other->type == WindowType::Popup &&
               other->openingEnded > window->openingBegan;
    });
    const std::vector<Window> below(m_stack.begin(), place);
    auto types = TypesOnStack();
    types.resize(below.size());
    m_stack.insert(place, window);
    window->state = WindowData::State::Open;
    window->presenter->m_stage = BasePresenter::Stage::Open;
    for (const size_t hidden : HiddenBy(window->type, types)) {
        if (below[hidden]->view) below[hidden]->view->Deactivate();
        below[hidden]->presenter->Deactivate();
    }
}

void WindowsService::RemoveFromStack(const Window& window) {
    if (std::erase(m_stack, window) == 0) return;
    const auto types = TypesOnStack();
    const auto left = m_stack;
    for (const size_t shown : ShownAfter(window->type, types)) {
        left[shown]->presenter->Activate();
        if (left[shown]->view) left[shown]->view->Activate();
    }
}

std::vector<WindowType> WindowsService::TypesOnStack() const {
    std::vector<WindowType> types;
    for (const Window& window : m_stack) types.push_back(window->type);
    return types;
}

Task<> WindowsService::CloseAsync(WindowRegistrationId id) {
    const Window window = m_hasStopped ? nullptr : Find(id.Id());
    if (!window || window->state == WindowData::State::Opening) {
        if (!m_hasStopped) m_logger.Error("{0} Can't find window with id {1}", Tag, id.Id());
        co_return;
    }
    if (window->state == WindowData::State::Closing) {
        co_await window->presenter->m_closed.Wait();
    } else {
        co_await m_work.Join(Close(window));
    }
}

Task<> WindowsService::Close(Window window) {
    window->state = WindowData::State::Closing;
    std::exception_ptr failure;
    const auto attempt = [&failure](auto step) {
        try {
            step();
        } catch (...) {
            if (!failure) failure = std::current_exception();
        }
    };
    if (window->view) {
        attempt([&] { window->view->Release(); });
        window->view->Unbind();
    }
    attempt([&] { window->presenter->Release(); });
    window->presenter->ReleaseKeptWhileOpen();
    attempt([&] { RemoveFromStack(window); });
    try {
        if (window->view) co_await window->view->CloseAsync();
    } catch (const Engine::Cancelled&) {
        // The view was destroyed during its closing animation. That is not an error.
    } catch (...) {
        if (!failure) failure = std::current_exception();
    }
    m_work.Run(Forget(window));
    window->presenter->m_closed.SetValue();
    if (failure) std::rethrow_exception(failure);
}

Task<> WindowsService::Forget(Window window) {
    window->state = WindowData::State::Leaving;
    if (const auto presenter = window->presenter) {
        m_presenters.Release(*presenter);
        presenter->ReleaseKeptWhileOpen();
        if (!presenter->IsIdle()) {
            if (window->view) window->view->Owner().SetActive(false);
            co_await m_frame.Until([presenter] { return presenter->IsIdle(); });
        }
    }
    Dispose(*window);
    // The presenter may have tasks in a TaskScope of its own. They are cancelled when the presenter is destroyed, and
    // may still use the view then. So the view is destroyed after the presenter.
    const Engine::DisposableAction destroy([view = std::exchange(window->view, nullptr)] {
        if (view) view->Owner().Destroy();
    });
    // One of the window's own functions may have closed it. That function must return before the window is destroyed.
    co_await m_frame.Next(Engine::FramePhase::PostLateUpdate);
    std::erase(m_windows, window);
    window->presenter.reset();
}

void WindowsService::Dispose(WindowData& window) {
    if (window.presenter) {
        // End the presenter's handlers first. Destroying the window can complete an Answer, and the code that waits for
        // it may fire signals that these handlers listen to.
        window.presenter->ReleaseKeptWhileOpen();
        // Without a view, the presenter was never initialized, or its Dispose has already been called.
        if (window.view) window.presenter->Dispose();
        window.presenter->ReleaseKeptUntilGone();
    }
    if (window.view) {
        window.view->Dispose();
        window.view->Owner().SetActive(false);
    }
}

void WindowsService::CloseFirst() {
    constexpr std::string_view navigationTag = "[WindowsNavigationService]";
    if (m_stack.empty()) {
        m_logger.Warning("{0} No opened windows on stack", navigationTag);
        return;
    }
    const Window window = m_stack.back();
    if (window->view && window->view->ignoreBackButton) {
        m_logger.Warning(" {0} Can't close window with type {1}. Navigation set as ignored", navigationTag,
                         window->presenterType);
        m_dispatcher.ignoringWindowHappened.Fire();
        return;
    }
    m_work.Run(Close(window));
}

std::optional<WindowsServiceScope> WindowsService::BeginDynamicScope(const WindowRegistrationId& id,
                                                                     Assets::AssetReference reference) {
    const auto* registration = GetRegistration(id);
    if (!registration) return std::nullopt;
    if (!registration->isDynamic) {
        throw std::logic_error("Cannot create scope for registration with non-dynamic reference.");
    }
    WindowsRegistration own = *registration;
    own.reference = std::move(reference);
    own.isDynamic = false;
    return WindowsServiceScope(*this, id, std::move(own));
}

Task<WindowsInstanceToken> WindowsServiceScope::ShowAsync(Memory::MemoryContext memory) {
    const auto token = co_await m_service.Show(m_id, m_registration, {}, std::move(memory), {});
    if (token) m_tokens.push_back(token);
    co_return token;
}

Task<WindowsInstanceToken> WindowsServiceScope::ShowAsync(AnyPayload payload, Memory::MemoryContext memory) {
    const auto token = co_await m_service.Show(m_id, m_registration, std::move(payload), std::move(memory), {});
    if (token) m_tokens.push_back(token);
    co_return token;
}

void WindowsServiceScope::Dispose() {
    if (!std::ranges::all_of(std::exchange(m_tokens, {}), &WindowsInstanceToken::WasClosed)) {
        throw std::logic_error("Not all windows in Scoped Windows Service are closed");
    }
}

}
