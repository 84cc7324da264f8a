#pragma once

#include "Game/MainScreen/Entry/MainEntryFlowController.h"
#include "Game/Services/Interface/LiveOps/ICascadeEventsProgressBar.h"
#include "Game/Services/Interface/Windows/Contracts/MenuFlowSignals.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"
#include "Modules/Windows/PresenterControllerBase.h"

namespace Game::MainScreen {

class MainScreenController : public Velmora::Windows::PresenterControllerBase<MainScreenController, MainWindowView>,
                             public IMainLevelStartContext,
                             public Velmora::Lifecycle::IApplicationEventsListener {
public:
    static constexpr Velmora::Windows::WindowId Window = WindowsNames::MainWindow;

    explicit MainScreenController(Engine::Container& services);

protected:
    void OnOpening(MainWindowView& view) override;
    Task<Velmora::Controllers::ControllerEmptyResult> ViewAsyncFlow(Velmora::Windows::PresenterControllerContext,
                                                                    MainWindowView& view,
                                                                    Velmora::Windows::WindowsInstanceToken,
                                                                    Engine::CancellationToken token) override;

private:
    void BindEvents(MainWindowView& view);
    Task<> OnFocus(bool hasFocus) override;
    // Refreshing the buttons of events also starts and ends the events that are due.
    void RefreshFeatures();
    [[nodiscard]] Engine::DisposableAction ShowCascadeBar(MainWindowView& view);

    bool HasLevelSave() const override { return m_entry->Level().hasLevelSave; }
    bool IsContinueGame() const override { return m_entry->Level().isContinueGame; }
    void HideUi() override { m_view->HideUI(); }
    void CancelMainFlow() override;
    void CompletePlay() override;

    MenuFlowSignals& m_signals = Get();
    FlowSteps& m_steps = Get();
    Engine::Handle<MainWindowView> m_view;
    std::optional<MainLevelStartFlow> m_levelStart;
    std::optional<MainEntryFlowController> m_entry;
    // The entry flow and the animations of the cascade bar. Both end when a level starts.
    Engine::TaskScope m_mainFlow;
    // Null while the cascade bar is hidden.
    Services::LiveOps::ICascadeEventsProgressBar* m_shownBar = nullptr;
    Engine::DisposableAction m_cascadeBar;
    // Declared last, so that the tasks of its handlers end before the other members are destroyed. A press on "Play"
    // can close the screen while its handler is still running.
    Engine::EventBinder m_events;
};

}
