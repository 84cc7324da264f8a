#include "Game/LiveOps/WinStreak/WinStreakWidget.h"

#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::LiveOps::WinStreak {

using namespace Services::Windows;

Task<> WinStreakWidget::HandleTapAsync() {
    const auto window = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::WinStreakMainScreen);
    co_await Get<Velmora::Windows::StateWindows>().ShowAsync(window, WinStreakMainScreenPayload());
}

// If a lost level has emptied the chest, the bar must be empty before the next keys fly into it.
void WinStreakWidget::SetLastState() {
    const bool hasLostKeys = Shown() && ShownFill(Data<Saves::WinStreakData>()) < Shown()->progress01;
    hasLostKeys ? WidgetStatePublisher::RefreshWidget() : EventWidget::SetLastState();
}

void WinStreakWidget::Decorate(FeatureWidgetState& state) const {
    state.progress01 = ShownFill(Data<Saves::WinStreakData>());
    state.hasNotification = m_streak.HasUnclaimedRewards();
}

std::optional<EventWidget::Fill> WinStreakWidget::TakeFill() {
    if (m_streak.IsTimeUp() && m_streak.HasUnclaimedRewards()) return Fill{1, 1};
    const auto before = m_streak.FillBefore();
    m_streak.ClearWidgetProgressAnimation();
    return before ? std::optional(Fill{*before, ShownFill(Data<Saves::WinStreakData>())}) : std::nullopt;
}

}
