#include "Game/LiveOps/WeekendRace/WeekendRaceWidget.h"

#include "Engine/Text/Texts.h"

namespace Game::LiveOps::WeekendRace {

Task<> WeekendRaceWidget::HandleTapAsync() {
    // The button ignores taps until this task has ended. So the task does not wait until the window closes.
    if (m_race.IsJoined()) {
        m_windows.Run(m_race.ShowRaceTable("widget"));
    } else if (m_race.IsRunning()) {
        m_windows.Run([this]() -> Task<> { co_await m_race.ShowJoinPopup("widget"); });
    }
    co_return;
}

bool WeekendRaceWidget::IsShown() const {
    m_race.UpdateData();
    return m_race.IsWidgetAvailable();
}

void WeekendRaceWidget::Decorate(FeatureWidgetState& state) const {
    state.hasNotification = !m_race.IsJoined();
    if (!m_race.IsJoined()) return;
    const int32_t place = m_race.Participants()[0].position;
    const std::string key = "WeekendRace/Place" + (place > WeekendRaceSystem::MinWinnerPlace ? "" : std::to_string(place));
    state.subtitle = Get<Engine::Texts>().Get(key, {std::to_string(place)});
}

}
