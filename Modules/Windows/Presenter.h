#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/EventBinder.h"
#include "Engine/Frame/Frame.h"
#include "Modules/Windows/Answer.h"
#include "Modules/Windows/AnyPayload.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"
#include "Modules/Windows/WindowView.h"

namespace Velmora::Windows {

class BasePresenter : protected Engine::ServiceUser {
public:
    explicit BasePresenter(Engine::Container& services);
    virtual ~BasePresenter() = default;

    // Fill the view and bind its signals here.
    virtual void Initialize() {}
    // Deactivate is called when another window hides this one. Activate is called when that window begins to close. A
    // popup that stayed visible behind another popup gets Activate without an earlier Deactivate.
    virtual void Deactivate() {}
    virtual void Activate() {}
    // Called when the window begins to close.
    virtual void Release() {}
    // Called when the window has closed and its tasks have ended. If the application ends, tasks may still be running.
    virtual void Dispose() {}

protected:
    // Calls `handler` whenever the signal fires, until the window closes. If the handler returns a task, it is not called
    // again while the task is running. The task continues even if the window closes.
    template <class... Arguments, class Handler>
    void On(Engine::Signal<Arguments...>& signal, Handler handler) {
        if constexpr (std::is_same_v<std::invoke_result_t<Handler&, std::decay_t<Arguments>&...>, Engine::Task<>>) {
            m_untilReleased.Bind(signal, std::move(handler), m_errors);
        } else {
            m_untilReleased.Bind(signal, std::move(handler));
        }
    }

    // Runs a task, or a function with its arguments, without waiting for it. Run lets it run to its end, even if the
    // window closes meanwhile. RunWhileOpen cancels it when the window closes.
    template <class... Work>
    void Run(Work... work) {
        m_work.Run(std::move(work)...);
    }
    template <class... Work>
    void RunWhileOpen(Work... work) {
        m_workWhileOpen.Run(std::move(work)...);
    }

    // Keeps a subscription or another object. KeepWhileOpen destroys it when the window closes, and KeepUntilGone after
    // Dispose.
    template <class T>
    void KeepWhileOpen(T thing) {
        m_untilReleased.Bind(std::move(thing));
    }
    template <class T>
    void KeepUntilGone(T thing) {
        m_untilDisposed.Bind(std::move(thing));
    }

    // For callbacks that another object keeps. The returned callback does nothing once the presenter is gone.
    template <class Handler>
    auto Safe(Handler handler) {
        return [life = std::weak_ptr(m_life), handler = std::move(handler)](auto&&... arguments) mutable {
            using Result = std::invoke_result_t<Handler&, decltype(arguments)...>;
            if (life.lock()) return handler(std::forward<decltype(arguments)>(arguments)...);
            if constexpr (std::is_same_v<Result, Engine::Task<>>) {
                return []() -> Engine::Task<> { co_return; }();
            } else if constexpr (!std::is_void_v<Result>) {
                return Result();
            }
        };
    }

    // For opening other windows. They close when the application leaves its current state.
    StateWindows& Windows() const { return Get<StateWindows>(); }
    // The variant of a window for the look that the player sees: the classic or the new one.
    WindowRegistrationId Resolve(const WindowRegistrationId& id) const { return Get<IWindowsVariantResolver>().Resolve(id); }

    // Ends when the window is no longer visible. If the window is still opening, it opens completely first.
    Engine::Task<> CloseAsync();

private:
    friend class WindowsService;
    virtual void Bind(WindowView& view, const AnyPayload& payload) = 0;

    bool IsIdle() const { return m_untilReleased.IsIdle() && m_work.IsIdle(); }
    void ReleaseKeptWhileOpen();
    void ReleaseKeptUntilGone();

    const Engine::ErrorReporter& m_errors;
    std::string m_windowId;
    enum class Stage : uint8_t { Opening, Open, Released } m_stage = Stage::Opening;
    Engine::TaskSource<> m_closed;
    std::shared_ptr<int> m_life = std::make_shared<int>();

    Engine::EventBinder m_untilDisposed;
    Engine::EventBinder m_untilReleased;
    Engine::TaskScope m_work;
    Engine::TaskScope m_workWhileOpen;
};

struct NoPayload {};

// Decides what a window shows and does. Each opening of a window has a new presenter.
//
// The functions of the view and the presenter are called in this order:
//
//     opening: view PreInitialize, presenter Initialize, view Initialize, view ShowAsync, view AfterShow
//     closing: view Release, presenter Release, view CloseAsync
//     at last: presenter Dispose, view Dispose
//
// The view's CloseAsync plays the closing animation. Before that, the windows that this one has hidden appear again.
// After it, this window can be opened again.
template <class TContract = IContract, class TPayload = NoPayload>
class Presenter : public BasePresenter {
public:
    explicit Presenter(Engine::Container& services) : BasePresenter(services) {}

protected:
    TContract& View() const { return *m_view; }
    TPayload& Payload() const { return *m_payload; }

private:
    void Bind(WindowView& view, const AnyPayload& payload) override {
        m_view = dynamic_cast<TContract*>(&view);
        if (!m_view) throw std::logic_error("the view is not a " + std::string(Engine::KeyOf<TContract>()->name));
        // If the window was opened without a payload, the presenter gets a default-constructed one. A presenter with
        // NoPayload ignores any payload.
        m_payload = payload ? payload.As<TPayload>() : std::make_shared<TPayload>();
        if constexpr (std::is_same_v<TPayload, NoPayload>) {
            if (!m_payload) m_payload = std::make_shared<TPayload>();
        }
        if (!m_payload) {
            throw std::logic_error("the payload has to be a " + std::string(Engine::KeyOf<TPayload>()->name) + ", not a " +
                                   std::string(payload.TypeName()));
        }
    }

    TContract* m_view = nullptr;
    std::shared_ptr<TPayload> m_payload;
};

}
