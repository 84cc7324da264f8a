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

// What all presenters have, whatever their view and payload.
class BasePresenter : protected Engine::ServiceUser {
public:
    explicit BasePresenter(Engine::Container& services);
    virtual ~BasePresenter() = default;

    // The view is there and has not been seen: fill it, and bind what the player does.
    virtual void Initialize() {}
    // Hidden by another window, and back again. The latter also comes when a popup above it has closed.
    virtual void Deactivate() {}
    virtual void Activate() {}
    // The window closes.
    virtual void Release() {}
    // The last call. Everything that a press had begun is done.
    virtual void Dispose() {}

protected:
    // Calls `handler` whenever the signal fires, until the window closes. One that waits runs once at a time, and to its
    // end, also when the window has closed meanwhile.
    template <class... Arguments, class Handler>
    void On(Engine::Signal<Arguments...>& signal, Handler handler) {
        if constexpr (std::is_same_v<std::invoke_result_t<Handler&, std::decay_t<Arguments>&...>, Engine::Task<>>) {
            m_untilReleased.Bind(signal, std::move(handler), m_errors);
        } else {
            m_untilReleased.Bind(signal, std::move(handler));
        }
    }

    // Work that nobody awaits: a task, or a function with its arguments. The first kind goes on to its end like a press,
    // the second ends with the window.
    template <class... Work>
    void Run(Work... work) {
        m_work.Run(std::move(work)...);
    }
    template <class... Work>
    void RunWhileOpen(Work... work) {
        m_workWhileOpen.Run(std::move(work)...);
    }

    // Holds a subscription, or anything else that is let go by destroying it, until the window closes, or until the
    // presenter goes.
    template <class T>
    void KeepWhileOpen(T thing) {
        m_untilReleased.Bind(std::move(thing));
    }
    template <class T>
    void KeepUntilGone(T thing) {
        m_untilDisposed.Bind(std::move(thing));
    }

    // For a callback that others keep: it does nothing once the presenter has gone.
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

    // The windows of the state that the application is in, to open others.
    StateWindows& Windows() const { return Get<StateWindows>(); }
    // The window in the look that the game has.
    WindowRegistrationId Resolve(const WindowRegistrationId& id) const { return Get<IWindowsVariantResolver>().Resolve(id); }

    // Closes this window, and ends when it has gone. One that is still arriving is there first.
    Engine::Task<> CloseAsync();

private:
    friend class WindowsService;
    virtual void Bind(WindowView& view, const AnyPayload& payload) = 0;

    bool IsIdle() const { return m_untilReleased.IsIdle() && m_work.IsIdle(); }
    void EndWhileOpen();
    void EndUntilGone();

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

// Decides what a window shows and does. One is made for each showing; it knows its view by the contract, and what the window
// was opened with by the payload.
//
// Opening: the controls are found, the view's PreInitialize, the presenter's Initialize, the view's Initialize and ShowAsync,
// then AfterShow. Closing: Release of the view and of the presenter, the windows below come back, the view's CloseAsync,
// the id is free, and when all that a press had begun is done, Dispose.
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
        if (!m_view) throw std::logic_error("the view is no " + std::string(Engine::KeyOf<TContract>()->name));
        // Without a payload it gets one as it is by itself, so that no window opens with nothing bound.
        m_payload = payload ? payload.As<TPayload>() : std::make_shared<TPayload>();
        if constexpr (std::is_same_v<TPayload, NoPayload>) {
            if (!m_payload) m_payload = std::make_shared<TPayload>();
        }
        if (!m_payload) {
            throw std::logic_error("it is opened with a " + std::string(Engine::KeyOf<TPayload>()->name) + ", not with " +
                                   std::string(payload.TypeName()));
        }
    }

    TContract* m_view = nullptr;
    std::shared_ptr<TPayload> m_payload;
};

}
