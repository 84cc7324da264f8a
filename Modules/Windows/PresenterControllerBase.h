#pragma once

#include "Modules/Controllers/GameControllerBase.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/WindowsBuilder.h"
#include "Modules/Windows/WindowsService.h"

// Windows that are run by a controller. It opens its window, works with the view itself, and the window closes when the
// controller's work is done:
//
//     windows.RegisterControllerPresenter<MapController, MapView>().WithReference("Map/Map");
//     co_await StartAndWaitResult(ControllerBlueprint<MapController>(context), flowToken);  // in the controller above it
namespace Velmora::Windows {

// What such a controller is started with. Others add to it.
struct PresenterControllerContext {
    // How long what the view needs is kept; without one, as long as the application.
    Memory::MemoryContext memoryContext;
    // The view's template, for a window that is registered without one.
    std::optional<Assets::AssetReference> assetReference;
};

// What the window tells its controller.
struct ControllerPresenterBridge {
    WindowView* view = nullptr;
    Engine::Signal<> activated;
    Engine::Signal<> deactivated;
    Engine::Signal<> closed;
};

struct ControllerPresenterPayload {
    std::shared_ptr<ControllerPresenterBridge> bridge = std::make_shared<ControllerPresenterBridge>();
};

// The presenter of such a window does nothing itself. Each controller has a class of its own, so that one window of each can
// be open.
template <class TController>
class ControllerPresenter : public Presenter<WindowView, ControllerPresenterPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override { Payload().bridge->view = &View(); }
    void Activate() override { Payload().bridge->activated.Fire(); }
    void Deactivate() override { Payload().bridge->deactivated.Fire(); }
    void Dispose() override { Payload().bridge->closed.Fire(); }
};

// The window of a controller bears the name of its class, unless that says otherwise:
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
    // What it does while its window is open. It ends when the token is cancelled, as when somebody else closes the window;
    // the result is then TResult().
    virtual Engine::Task<TResult> ViewAsyncFlow(TContext context, TView& view, WindowsInstanceToken window,
                                                Engine::CancellationToken token) = 0;
    // Hidden by another window, and back again.
    virtual void OnActivated() {}
    virtual void OnDeactivated() {}

private:
    Engine::Task<TResult> GameAsyncFlow(TContext context, Engine::CancellationToken flowToken) final {
        auto& windows = Get<WindowsService>();
        auto bridge = std::make_shared<ControllerPresenterBridge>();
        auto ended = Engine::CancellationSource::Linked({flowToken});
        bool isClosed = false;
        const Engine::Subscription told[] = {bridge->activated.Subscribe([this] { OnActivated(); }),
                                             bridge->deactivated.Subscribe([this] { OnDeactivated(); }),
                                             bridge->closed.Subscribe([&isClosed, ended]() mutable {
                                                 isClosed = true;
                                                 ended.Cancel();
                                             })};
        WindowsInstanceToken window = co_await Show(windows, context, ControllerPresenterPayload{bridge});
        if (!window) throw std::logic_error("Failed to show view controller");
        // When this controller is cut off, its window does not stay.
        const Engine::DisposableAction close([&isClosed, &windows, life = windows.Life(), window] {
            if (*life && !isClosed && !window.WasClosed()) windows.CloseInBackground(window);
        });
        auto* view = dynamic_cast<TView*>(bridge->view);
        if (!view) throw std::logic_error("the view is no " + std::string(Engine::KeyOf<TView>()->name));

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
