#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLifecycleController.h"

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferPopupController.h"
#include "Game/LiveOps/Offers/OfferLog.h"

namespace Game::LiveOps::BirthdayOffer {

using enum OfferActivationResult;
using std::chrono::seconds;

std::optional<BirthdayOfferScheduleDto> BirthdayOfferLifecycleController::GetActiveShow(
    const BirthdayOfferEditionState& state) const {
    const auto* edition = state.editionId ? m_rewards.GetEditionEntry(*state.editionId) : nullptr;
    if (!edition || state.startTimeOfferShown.IsNever() || !Now()) return std::nullopt;
    const BirthdayOfferScheduleDto show{state.startTimeOfferShown.Utc(), seconds(edition->duration), edition->id};
    const Ticks timeLeft = show.End() - *Now();
    if (timeLeft <= Ticks()) {
        return LogAndReturn(std::nullopt, "{0} HasActiveOfferForEdition '{1}' - 'false' - {2} since an END", LogTag,
                            edition->id, ToRemainingString(-timeLeft));
    }
    return LogAndReturn(show, "{0} HasActiveOfferForEdition '{1}' - 'true' - remaining: {2}", LogTag, edition->id,
                        ToRemainingString(timeLeft));
}

std::optional<BirthdayOfferScheduleDto> BirthdayOfferLifecycleController::HasActiveOffer() const {
    for (const auto& state : m_editions.Editions()) {
        if (const auto show = GetActiveShow(state)) return show;
    }
    return std::nullopt;
}

std::optional<BirthdayOfferScheduleDto> BirthdayOfferLifecycleController::GetOfferForSale() const {
    const auto show = HasActiveOffer();
    return show && !m_availability.IsPurchased(show->editionId) ? show : std::nullopt;
}

std::optional<BirthdayOfferScheduleDto> BirthdayOfferLifecycleController::TryFindEligibleEditionForNewShow() const {
    const auto now = Now();
    if (!now) return std::nullopt;
    if (const auto window = m_schedule.TryGetScheduleItem(now)) {
        const auto* state = m_editions.FindEdition(window->editionId);
        const bool isFresh = !state || state->startTimeOfferShown.IsNever();
        if (isFresh && m_availability.IsAvailable(window->editionId, false)) {
            return BirthdayOfferScheduleDto{*now, window->duration, window->editionId};
        }
    }
    for (const auto& state : m_editions.Editions()) {
        const auto* edition = state.editionId ? m_rewards.GetEditionEntry(*state.editionId) : nullptr;
        if (!edition || edition->duration <= 0 || state.startTimeOfferShown.IsNever()) continue;
        if (!m_schedule.TryGetEventWindow(edition->id, *now)) {
            m_logger.Debug("{0} TryFindEligibleEditionForNewShow - edition '{1}' outside event window, skipping repeat",
                           LogTag, edition->id);
        } else if (m_availability.CanStartNewShow(*edition, *now) && m_availability.IsAvailable(edition->id, false)) {
            return BirthdayOfferScheduleDto{*now, seconds(edition->duration), edition->id};
        }
    }
    return std::nullopt;
}

bool BirthdayOfferLifecycleController::IsAvailable() const {
    if (!Now()) {
        return LogAndReturn(true, "{0} IsAvailable true - server time not synced, deferring availability decision", LogTag);
    }
    if (const auto show = HasActiveOffer()) {
        if (!m_availability.IsPurchased(show->editionId)) return m_availability.IsAvailable(show->editionId, true);
        return LogAndReturn(false, "{0} IsAvailable false - edition '{1}' purchased and active", LogTag, show->editionId);
    }
    if (TryFindEligibleEditionForNewShow()) return true;
    return LogAndReturn(false, "{0} IsAvailable false - no active or current schedule window", LogTag);
}

BirthdayOfferLifecycleController::Activation BirthdayOfferLifecycleController::Evaluate() const {
    if (!Now()) {
        m_logger.Debug("{0} EvaluateActivation NotActive - server time not synced", LogTag);
        return {};
    }
    if (!IsAvailable()) {
        m_logger.Debug("{0} EvaluateActivation NotActive - not available", LogTag);
        return {};
    }
    if (auto show = HasActiveOffer()) {
        m_logger.Debug("{0} EvaluateActivation Continued - edition '{1}'", LogTag, show->editionId);
        return {Continued, std::move(*show)};
    }
    if (auto show = TryFindEligibleEditionForNewShow()) {
        m_logger.Debug("{0} EvaluateActivation NewShow - edition '{1}': {2}", LogTag, show->editionId,
                       DescribeShow(show->start, show->End(), *Now()));
        return {NewShow, std::move(*show)};
    }
    m_logger.Debug("{0} EvaluateActivation NotActive - no schedule window for actual time", LogTag);
    return {};
}

OfferActivationResult BirthdayOfferLifecycleController::TryActivate() {
    const auto [result, show] = Evaluate();
    if (result == NewShow) BeginShow(show);
    if (result == NotActive) FinishExpiredEditions();
    m_logger.Debug("{0} TryActivateBirthdayOffer '{1}'", LogTag, result);
    return result;
}

void BirthdayOfferLifecycleController::BeginShow(const BirthdayOfferScheduleDto& show) {
    auto& state = m_editions.GetOrCreateEdition(show.editionId);
    ++state.showTimesCount;
    state.startTimeOfferShown = show.start;
    state.finishReasonType = static_cast<int32_t>(OfferFinishReason::None);
    state.popupShown = false;
    m_logger.Debug("{0} ApplyShow - edition '{1}', totalShows: '{2}', startShow: '{3}'", LogTag, show.editionId,
                   state.showTimesCount, ToLogText(show.start));
    Save();
    m_notifications.NotificationRescheduleRequested.Fire();
}

void BirthdayOfferLifecycleController::FinishOffer(const std::string& editionId, OfferFinishReason reason) {
    if (reason != OfferFinishReason::Purchased && (!Now() || m_availability.IsPurchased(editionId))) {
        m_logger.Debug("{0} FinishOffer skipped - edition '{1}'", LogTag, editionId);
        return;
    }
    Timer().StopTimer();
    m_editions.GetOrCreateEdition(editionId).finishReasonType = static_cast<int32_t>(reason);
    Save();
    m_logger.Debug("{0} FinishOffer Success - edition '{1}', reason '{2}'", LogTag, editionId, reason);
    m_notifications.NotificationRescheduleRequested.Fire();
}

void BirthdayOfferLifecycleController::FinishOfferShow(OfferFinishReason reason) {
    if (const auto* edition = m_editions.FindLatest()) FinishOffer(edition->editionId.value_or(""), reason);
}

void BirthdayOfferLifecycleController::FinishExpiredEditions() {
    for (size_t i = 0; i < m_editions.Editions().size(); ++i) {
        const BirthdayOfferEditionState state = m_editions.Editions()[i];
        const bool isOpen = state.finishReasonType == static_cast<int32_t>(OfferFinishReason::None);
        if (!isOpen || state.startTimeOfferShown.IsNever() || GetActiveShow(state)) continue;
        m_logger.Debug("{0} FinishExpiredEditions - finishing edition '{1}' as expired", LogTag,
                       state.editionId.value_or(""));
        FinishOffer(state.editionId.value_or(""), OfferFinishReason::Expired);
    }
}

bool BirthdayOfferLifecycleController::StartTimer() {
    const auto show = GetShow();
    if (!show) return false;
    if (Timer().IsRunning() && Timer().EndShowTime() == show->End()) {
        Notifier().TimerStart.Fire(show->End() - *Now());
        return true;
    }
    Timer().StopTimer();
    return Timer().TryStartTimer(*show);
}

std::string BirthdayOfferLifecycleController::GetProductId() const {
    const auto* type = m_rewards.GetActiveOfferType();
    return type ? type->productId : std::string();
}

bool BirthdayOfferLifecycleController::HasEndedShow(std::string_view productId) const {
    return m_rewards.FindActiveOfferType(productId) &&
           m_availability.IsPurchased(m_rewards.FindEditionIdForProduct(productId));
}

Task<> BirthdayOfferLifecycleController::OnPurchaseRequested(std::string placement) {
    const std::string productId = GetProductId();
    if (productId.empty()) {
        m_logger.Debug("{0} OnPurchaseRequestedHandler - no active offer type to purchase", LogTag);
        co_return;
    }
    const std::string editionId = m_rewards.FindEditionIdForProduct(productId);
    Get<BirthdayOfferAnalytics>().TrackAction(editionId, productId, placement, editionId);
    co_await Purchases().PurchaseProduct(productId, std::move(placement));
}

FeaturePopupController& BirthdayOfferLifecycleController::Popup() { return Get<BirthdayOfferPopupController>(); }

}
