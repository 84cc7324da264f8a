#pragma once

#include "Game/MainScreen/Entry/MainEntryFlowController.h"
#include "Game/Services/Interface/LiveOps/ICascadeEventsProgressBar.h"
#include "Game/Services/Interface/Windows/Contracts/MenuFlowSignals.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"
#include "Modules/Windows/PresenterControllerBase.h"

namespace Game::MainScreen {

// Runs the main screen for as long as its tab is open: greets the player, puts the buttons of events and offers in their columns, and
// leads into the next level.
class MainScreenController : public Velmora::Windows::PresenterControllerBase<MainScreenController, MainWindowView>,
                             public IMainLevelStartContext,
                             public Velmora::Lifecycle::IApplicationEventsListener {
public:
    static constexpr Velmora::Windows::WindowId Window = WindowsNames::MainWindow;

    explicit MainScreenController(Engine::Container& services);

protected:
    Task<Velmora::Controllers::ControllerEmptyResult> ViewAsyncFlow(Velmora::Windows::PresenterControllerContext,
                                                                    MainWindowView& view,
                                                                    Velmora::Windows::WindowsInstanceToken,
                                                                    Engine::CancellationToken token) override;

private:
    void BindEvents(MainWindowView& view);
    Task<> OnFocus(bool hasFocus) override;
    // Shows the events and offers that are on now, and begins those that are due.
    void RefreshFeatures();
    // The bar of a cascade event, if there is one. It goes with the result.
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
    // The greeting, and what the bar plays. Both end when a level starts.
    Engine::TaskScope m_mainFlow;
    // Null while the bar of crowns is not shown.
    Services::LiveOps::ICascadeEventsProgressBar* m_shownBar = nullptr;
    Engine::DisposableAction m_cascadeBar;
    // A press may lead into a level, and end this screen before its work returns.
    Engine::EventBinder m_events;
};

}
