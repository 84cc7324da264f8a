#include "Game/Settings/DeleteMyDataPopup.h"

#include <cmath>

#include "Game/Services/Content/Levels/Progress/LevelRestoreService.h"
#include "Game/Services/Foundation/Deletion/UserDeletionService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Modules/Input/VibrationService.h"

namespace Game::Settings {

using namespace Services;

void DeleteMyDataPresenter::Initialize() {
    View().SetViewState(DeleteState::Idle);
    On(View().DeletePressed, [this] {
        if (!m_grace.IsEmpty() && !m_grace.IsDone()) return;
        Track("delete_my_data");
        m_grace = GraceCountdownAsync();
    });
    const auto leave = [this] {
        Track("close");
        return CloseAsync();
    };
    On(View().NoPressed, leave);
    On(View().ClosePressed, leave);
    On(View().CancelPressed, [this] {
        m_grace.End();
        View().SetViewState(DeleteState::Idle);
        Track("cancel");
    });
    m_analytics.SendPopupShowEvent({.placement = "privacy_settings", .screenName = "delete_my_data"});
}

Task<> DeleteMyDataPresenter::GraceCountdownAsync() {
    constexpr double GracePeriodInSeconds = 3;
    auto& frame = Get<Engine::Frame>();
    View().SetViewState(DeleteState::GracePeriod);
    for (double left = GracePeriodInSeconds; left > 0; left -= frame.Delta(Engine::TimeKind::Unscaled)) {
        View().UpdateCountdown(static_cast<int32_t>(std::ceil(left)));
        co_await frame.Next();
    }
    View().UpdateCountdown(0);
    // The window says that the data is deleted. From now on, closing it does not cancel the deletion.
    View().SetViewState(DeleteState::Deleted);
    Run(DeleteAsync());
}

Task<> DeleteMyDataPresenter::DeleteAsync() {
    constexpr double DeletingDelay = 1.5;
    co_await Get<Engine::Frame>().Seconds(DeletingDelay);
    auto deletion = DeleteEverythingAsync();
    co_await deletion.Settled();
    if (!deletion.Error()) co_return;
    // Some data still exists, so the popup must not say that everything was deleted.
    View().SetViewState(DeleteState::Idle);
    const auto popup =
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Windows::GameWindowsNames::SomethingWentWrongPopup);
    co_await Get<Velmora::Windows::StateWindows>().ShowAsync(popup);
    std::rethrow_exception(deletion.Error());
}

Task<> DeleteMyDataPresenter::DeleteEverythingAsync() {
    co_await Get<Saves::UserDataService>().DeleteSaveData();
    Get<Levels::Progress::LevelRestoreService>().Reset(true);
    co_await Get<Deletion::UserDeletionService>().Delete();
}

void DeleteMyDataPresenter::Track(const char* action) {
    Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::RigidImpact);
    m_analytics.SendPopupActionEvent({.placement = "privacy_settings", .screenName = "delete_my_data", .action = action});
}

}
