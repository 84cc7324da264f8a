#include "Game/LiveOps/Events/WeeklyEvent.h"

#include "Game/Services/Connections/Analytics/AnalyticsPropertiesProvider.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Session/MiniGames.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::LiveOps::inline Events {

using Services::Levels::GameplayControllerStateEvent;
using Services::Levels::GameplayState;

std::optional<Period> WeeklyEvent::ComingPeriod() const {
    const auto now = Now();
    if (!now) return std::nullopt;
    const EventRun run = Run();
    const auto period = FindPeriod(*now, run.UtcOffsetHoursAt(*now));
    if (!period || period->start <= *now) return period;
    // Daylight saving time may begin or end before the next period.
    return FindPeriod(period->start, run.UtcOffsetHoursAt(period->start));
}

std::string WeeklyEvent::RunId(std::string_view name) const {
    return Services::Analytics::BuildLiveOpsCalendarRunId(std::string(name), Run().period.LocalStart());
}

Task<> WeeklyEvent::InitializeAsync() {
    auto& layers = Get<Velmora::Layers::LayerCommunicatorService>();
    m_subscriptions.push_back(layers.Subscribe<Services::Levels::LevelEnteredEvent>([this](const auto&) {
        m_isBetweenLevels = false;
        try {
            OnLevelEntered();
        } catch (const std::exception& error) {  // an error must not prevent the start of the level
            m_logger.Error(error, "{0} OnLevelEntered failed", m_logTag);
        }
    }));
    m_subscriptions.push_back(
        layers.Subscribe<GameplayControllerStateEvent>([this](const GameplayControllerStateEvent& event) {
            if (event.state != GameplayState::Win) return;
            m_isBetweenLevels = true;
            OnLevelWon();
            UpdateRun(Occasion::Win);
        }));
    m_subscriptions.push_back(Get<Services::Time::IServerTimeProvider>().OnTimeSynced.Subscribe([this] {
        UpdateRun();
        NotifyChanged();
    }));
    return LiveOpsModule::InitializeAsync();
}

void WeeklyEvent::OnMainScreenEntered() {
    m_isBetweenLevels = true;
    OnHome();
    UpdateRun();
}

void WeeklyEvent::UpdateRun(Occasion occasion) {
    if (!m_isBetweenLevels || !Now() || !IsEnabled() || Get<Session::MiniGameService>().IsActive(m_id)) return;
    const bool hasEnded = IsTimeUp() && !ContinuesAfterTimeUp();
    if (hasEnded) {
        End();
        Save();
    }
    const bool hasBegun = !TakesPart() && TryBegin(occasion);
    UpdateFeatureState();
    if (hasEnded || hasBegun) NotifyChanged();
}

std::optional<Period> WeeklyEvent::PeriodToBegin() const {
    const auto period = ComingPeriod();
    if (!period || !period->Contains(*Now())) return std::nullopt;
    const EventRun last = Run();
    const bool isNew = last.IsFromTheFuture(*Now()) || period->IsAfter(last.period) || !WasLastRunOfSameKind(*period);
    return isNew ? period : std::nullopt;
}

bool WeeklyEvent::TryBegin(Occasion occasion) {
    const auto period = PeriodToBegin();
    if (!period || !MayBegin(occasion)) return false;
    Begin(*period);
    Save();
    return true;
}

void WeeklyEvent::JoinWithWin() {
    if (!Now() || !IsEnabled() || TakesPart() || !TryBegin(Occasion::Win)) return;
    UpdateFeatureState();
    NotifyChanged();
}

void WeeklyEvent::Leave() {
    End();
    Save();
    UpdateFeatureState();
    NotifyChanged();
}

void WeeklyEvent::UpdateFeatureState() {
    using enum Services::LiveOps::LiveOpsState;
    const auto state = m_liveOps.GetState(m_id);
    if (IsAvailable()) {
        CheckState();
    } else if (state == Enabled || state == Enabling) {
        SwitchOff();
    }
}

void WeeklyEvent::NotifyChanged() {
    Changed.Fire();
    Get<Services::Notifications::NotificationRequests>().NotificationRescheduleRequested.Fire();
}

}
