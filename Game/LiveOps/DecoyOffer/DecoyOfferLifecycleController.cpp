#include "Game/LiveOps/DecoyOffer/DecoyOfferLifecycleController.h"

#include "Game/LiveOps/Offers/OfferLog.h"

namespace Game::LiveOps::DecoyOffer {

using enum OfferActivationResult;

bool DecoyOfferLifecycleController::IsAvailable() const {
    if (m_config.events.empty()) return false;
    if (!Now()) {
        return LogAndReturn(true, "{0} IsAvailable true - server time not synced, deferring availability decision", LogTag);
    }
    if (!MeetsConditions(m_config.minLevel, m_config.notPaid, HasActiveOfferShow())) {
        return LogAndReturn(false, "{0} IsAvailable false - availability provider returned false", LogTag);
    }
    if (IsPurchased() && !m_config.repeatable) {
        return LogAndReturn(false, "{0} IsAvailable false - purchased and not repeatable", LogTag);
    }
    return LogAndReturn(true, "{0} IsAvailable true", LogTag);
}

std::optional<OfferShow> DecoyOfferLifecycleController::GetShow() const {
    const StoredTime start = Saved().startTimeOfferShown;
    return start.IsNever() ? std::nullopt : m_schedule.TryGetShownScheduleItem(start.Utc());
}

bool DecoyOfferLifecycleController::HasActiveOfferShow() const {
    if (Saved().startTimeOfferShown.IsNever()) return LogAndReturn(false, "{0} HasActiveOffer false - never shown", LogTag);
    const auto shown = GetShow();
    if (!shown) return LogAndReturn(false, "{0} HasActiveOffer false - schedule item not found", LogTag);
    const auto now = Now();
    if (!now) return LogAndReturn(false, "{0} HasActiveOffer false - seconds since start not available", LogTag);
    if (*now >= shown->End()) {
        return LogAndReturn(false, "{0} HasActiveOffer 'false' - {1} since an END", LogTag,
                            ToRemainingString(*now - shown->End()));
    }
    return LogAndReturn(true, "{0} HasActiveOffer 'true' - remaining: {1}{2}", LogTag,
                        ToRemainingString(shown->End() - *now),
                        IsPurchased() ? " [purchased, offer is in schedule interval]" : "");
}

OfferActivationResult DecoyOfferLifecycleController::EvaluateActivation() const {
    if (!Now()) {
        return LogAndReturn(NotActive, "{0} EvaluateActivation NotActive - server time not synced", LogTag);
    }
    if (!IsAvailable()) return LogAndReturn(NotActive, "{0} EvaluateActivation NotActive - not available", LogTag);
    const auto activation = EvaluateActivationInternal();
    return LogAndReturn(activation, "{0} EvaluateActivation '{1}'", LogTag, activation);
}

OfferActivationResult DecoyOfferLifecycleController::EvaluateActivationInternal() const {
    if (HasActiveOfferShow()) {
        if (IsPurchased()) {
            return LogAndReturn(
                NotActive, "{0} EvaluateActivationInternal NotActive - purchased, offer is in schedule interval", LogTag);
        }
        return LogAndReturn(Continued, "{0} EvaluateActivationInternal Continued - active offer exists", LogTag);
    }
    if (!IsShowAllowedByTheNumberOfAttempts()) {
        return LogAndReturn(NotActive, "{0} EvaluateActivationInternal NotActive - show limit reached", LogTag);
    }
    const bool isFirst = Saved().startTimeOfferShown.IsNever();
    const auto schedule = m_schedule.TryGetScheduleItemForActualTime();
    if (!schedule && !isFirst) {
        return LogAndReturn(NotActive, "{0} EvaluateActivationInternal NotActive - no next schedule item", LogTag);
    }
    if (!schedule) {
        return LogAndReturn(NotActive,
                            "{0} EvaluateActivationInternal NotActive - there is no schedule item for actual time: '{1}'",
                            LogTag, ToLogText(*Now()));
    }
    if (!m_rewards.HasContent(schedule->editionId)) {
        return LogAndReturn(NotActive, "{0} EvaluateActivationInternal NotActive - nothing in event '{1}' fits the player",
                            LogTag, schedule->editionId);
    }
    if (!isFirst) return LogAndReturn(NewShow, "{0} EvaluateActivationInternal NewShow - next show scheduled", LogTag);
    return LogAndReturn(NewShow, "{0} EvaluateActivationInternal NewShow - first show: '{1}'", LogTag, Describe(*schedule));
}

std::string DecoyOfferLifecycleController::Describe(const DecoyOfferScheduleDto& schedule) const {
    return DescribeShow(schedule.start, schedule.End(), *Now()) + ", eventId: " + schedule.editionId;
}

OfferActivationResult DecoyOfferLifecycleController::TryActivate() {
    const auto activation = EvaluateActivation();
    if (activation == NewShow) StartShow(*m_schedule.TryGetScheduleItemForActualTime());
    if (activation == NotActive) WaitForNextShow();
    return LogAndReturn(activation, "{0} TryActivateDecoyOffer '{1}'", LogTag, activation);
}

void DecoyOfferLifecycleController::StartShow(const DecoyOfferScheduleDto& schedule) {
    ++Saved().showTimesCount;
    Saved().startTimeOfferShown = schedule.start;
    Saved().finishReasonType = static_cast<int32_t>(OfferFinishReason::None);
    m_logger.Debug("{0} ApplyShow - totalShows: '{1}', startShow: '{2}'", LogTag, Saved().showTimesCount,
                   ToLogText(schedule.start));
    Save();
}

void DecoyOfferLifecycleController::WaitForNextShow() {
    const auto skip = [this](std::string_view why) { m_logger.Debug("{0} ApplyNotActive skipped - {1}", LogTag, why); };
    if (!IsShowAllowedByTheNumberOfAttempts()) return skip("show limit reached");
    if (Saved().startTimeOfferShown.IsNever()) return skip("never shown");
    if (HasActiveOfferShow()) return skip("offer still active");
    const auto next = m_schedule.TryGetNextScheduleItem(Now());
    if (next && Timer().TryStartTimer(*next)) {
        m_logger.Debug("{0} ApplyNotActive - next offer scheduled: {1}", LogTag, Describe(*next));
    } else if (!IsPurchased()) {
        m_logger.Debug("{0} ApplyNotActive - finishing offer as expired", LogTag);
        FinishOfferShow(OfferFinishReason::Expired);
    }
}

}
