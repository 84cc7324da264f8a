#include "Game/LiveOps/DecoyOffer/DecoyOfferLifecycleController.h"

namespace Game::LiveOps::DecoyOffer {

using enum OfferActivationResult;

bool DecoyOfferLifecycleController::IsAvailable() const {
    if (m_config.events.empty()) return false;
    if (!m_timer.CurrentTime()) return true;
    return OfferLifecycleController::IsAvailable(m_config.minLevel, m_config.notPaid, HasActiveOfferShow()) &&
           (!IsPurchased() || m_config.repeatable);
}

std::optional<DecoyOfferScheduleDto> DecoyOfferLifecycleController::GetShownScheduleItem() const {
    const StoredTime start = Saved().startTimeOfferShown;
    return start.IsNever() ? std::nullopt : m_schedule.TryGetShownScheduleItem(start.Utc());
}

bool DecoyOfferLifecycleController::HasActiveOfferShow() const {
    const auto now = m_timer.CurrentTime();
    const auto shown = GetShownScheduleItem();
    return now && shown && *now < shown->End();
}

OfferActivationResult DecoyOfferLifecycleController::EvaluateActivation() const {
    if (!m_timer.CurrentTime() || !IsAvailable()) return NotActive;
    // What was bought comes back with the next event at the earliest.
    if (HasActiveOfferShow()) return IsPurchased() ? NotActive : Continued;
    if (!IsShowAllowedByTheNumberOfAttempts()) return NotActive;
    const auto schedule = m_schedule.TryGetScheduleItemForActualTime();
    return schedule && m_rewards.HasContent(schedule->eventId) ? NewShow : NotActive;
}

OfferActivationResult DecoyOfferLifecycleController::TryActivate() {
    const auto activation = EvaluateActivation();
    if (activation == NewShow) StartShow(*m_schedule.TryGetScheduleItemForActualTime());
    if (activation == NotActive) WaitForNextShow();
    return activation;
}

void DecoyOfferLifecycleController::StartShow(const DecoyOfferScheduleDto& schedule) {
    ++Saved().showTimesCount;
    Saved().startTimeOfferShown = schedule.start;
    Saved().finishReasonType = static_cast<int32_t>(OfferFinishReason::None);
    Save();
}

void DecoyOfferLifecycleController::WaitForNextShow() {
    if (!IsShowAllowedByTheNumberOfAttempts() || Saved().startTimeOfferShown.IsNever() || HasActiveOfferShow()) return;
    const auto next = m_schedule.TryGetNextScheduleItem(m_timer.CurrentTime());
    const bool isWaiting = next && m_countdown.TryStartTimer(*next);
    // What was bought stays so.
    if (!isWaiting && !IsPurchased()) FinishOfferShow(OfferFinishReason::Expired);
}

}
