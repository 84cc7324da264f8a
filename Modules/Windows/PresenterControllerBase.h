#pragma once

#include "Modules/Controllers/GameControllerBase.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/WindowsBuilder.h"
#include "Modules/Windows/WindowsService.h"

// Windows that are run by a controller. The controller opens its window, uses the view directly, and finally closes the
// window. An example:
//
//     windows.RegisterControllerPresenter<MapController, MapView>().WithReference("Map/Map");
//     co_await StartAndWaitResult(ControllerBlueprint<MapController>(context), flowToken);  // in the parent controller
namespace Velmora::Windows {

struct PresenterControllerContext {
    // Lifetime of the view's assets. If it is not set, they live as long as the application.
    Memory::MemoryContext memoryContext;
    // The view's template, for windows that are registered without one.
    std::optional<Assets::AssetReference> assetReference;
};

// Passes the window's events on to its controller.
struct ControllerPresenterBridge {
    WindowView* view = nullptr;
    Engine::Signal<> opening;
    Engine::Signal<> activated;
    Engine::Signal<> deactivated;
    Engine::Signal<> closed;
};

struct ControllerPresenterPayload {
    std::shared_ptr<ControllerPresenterBridge> bridge = std::make_shared<ControllerPresenterBridge>();
};

// Each controller has its own presenter class, because two open windows cannot have presenters of the same class.
template <class TController>
class ControllerPresenter : public Presenter<WindowView, ControllerPresenterPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override {
        Payload().bridge->view = &View();
        Payload().bridge->opening.Fire();
    }
    void Activate() override { Payload().bridge->activated.Fire(); }
    void Deactivate() override { Payload().bridge->deactivated.Fire(); }
    void Dispose() override { Payload().bridge->closed.Fire(); }
};

// The id of a controller's window is the name of the controller's class, unless the class defines another id:
//
//     static constexpr WindowId Window = WindowsNames::MainWindow;
struct ControllerWindowId {
    template <class TController>
    static WindowRegistrationId For() {
        if constexpr (requires { TController::Window; }) {
            return TController::Window;
        } else {
            return WindowRegistrationId(Engine::KeyOf<TController>()->name);
        }
    }
};

template <class TController, class TView, class TContext = PresenterControllerContext,
          class TResult = Controllers::ControllerEmptyResult>
class PresenterControllerBase : public Controllers::GameControllerBase<TContext, TResult>, protected Engine::ServiceUser {
public:
    explicit PresenterControllerBase(Engine::Container& services) : ServiceUser(services) {}

protected:
    // When this function ends, the window closes. `token` is cancelled when the controller is cancelled, or when the
    // window has already closed. If this function throws Engine::Cancelled after the window has closed, the
    // controller's result is TResult().
    virtual Engine::Task<TResult> ViewAsyncFlow(TContext context, TView& view, WindowsInstanceToken window,
                                                Engine::CancellationToken token) = 0;
    // Called before the window is visible, to set what the player sees while it fades in.
    virtual void OnOpening(TView&) {}
    // Called like Activate and Deactivate of BasePresenter.
    virtual void OnActivated() {}
    virtual void OnDeactivated() {}

private:
    Engine::Task<TResult> GameAsyncFlow(TContext context, Engine::CancellationToken flowToken) final {
        auto& windows = Get<WindowsService>();
        auto bridge = std::make_shared<ControllerPresenterBridge>();
        auto ended = Engine::CancellationSource::Linked({flowToken});
        bool isClosed = false;
        const Engine::Subscription told[] = {bridge->opening.Subscribe([this, &bridge = *bridge] {
                                                 if (auto* view = dynamic_cast<TView*>(bridge.view)) OnOpening(*view);
                                             }),
                                             bridge->activated.Subscribe([this] { OnActivated(); }),
                                             bridge->deactivated.Subscribe([this] { OnDeactivated(); }),
                                             bridge->closed.Subscribe([&isClosed, ended]() mutable {
                                                 isClosed = true;
                                                 ended.Cancel();
                                             })};
        WindowsInstanceToken window = co_await Show(windows, context, ControllerPresenterPayload{bridge});
        if (!window) throw std::logic_error("Failed to show view controller");
        // If this controller is destroyed before it has ended, its window is closed.
        const Engine::DisposableAction close([&isClosed, &windows, life = windows.Life(), window] {
            if (*life && !isClosed && !window.WasClosed()) windows.CloseInBackground(window);
        });
        auto* view = dynamic_cast<TView*>(bridge->view);
        if (!view) throw std::logic_error("the view is not a " + std::string(Engine::KeyOf<TView>()->name));

        std::optional<TResult> result;
        std::exception_ptr failure;
        try {
            result = co_await ViewAsyncFlow(std::move(context), *view, window, ended.Token());
        } catch (const Engine::Cancelled&) {
            if (!ended.IsCancelled()) failure = std::current_exception();
        } catch (...) {
            failure = std::current_exception();
        }
        if (!isClosed) co_await window.CloseAsync();
        if (failure) std::rethrow_exception(failure);
        flowToken.ThrowIfCancelled();
        co_return result ? std::move(*result) : TResult();
    }

    Engine::Task<WindowsInstanceToken> Show(WindowsService& windows, const TContext& context,
                                            ControllerPresenterPayload payload) {
        const auto id = Get<IWindowsVariantResolver>().Resolve(ControllerWindowId::For<TController>());
        const auto memory =
            context.memoryContext.IsValid() ? context.memoryContext : Get<Memory::MemoryContextRoot>().MemoryContext();
        if (!context.assetReference) return windows.ShowAsync(id, std::move(payload), memory);
        return ShowDynamic(windows, id, *context.assetReference, std::move(payload), memory);
    }
    static Engine::Task<WindowsInstanceToken> ShowDynamic(WindowsService& windows, WindowRegistrationId id,
                                                          Assets::AssetReference reference,
                                                          ControllerPresenterPayload payload, Memory::MemoryContext memory) {
        auto scope = windows.BeginDynamicScope(id, std::move(reference));
        if (!scope) co_return {};
        co_return co_await scope->ShowAsync(std::move(payload), std::move(memory));
    }
};

template <class TController, class TView>
WindowsBuilder::Registration WindowsBuilder::RegisterControllerPresenter() {
    m_container.Transient<TController>([](Engine::Container& c) { return std::make_unique<TController>(c); });
    auto presenter = RegisterPresenter<ControllerPresenter<TController>, TView>();
    presenter.m_parts.play = [](Engine::Container& services) -> Engine::Task<> {
        co_await services.Get<Controllers::ControllerRunner>().RunAsync(
            services, Controllers::ControllerBlueprint<TController>(), Engine::CancellationToken());
    };
    return presenter.As(ControllerWindowId::For<TController>());
}

}
