#include "Game/LiveOps/PiggyBank/PiggyBankLifecycleController.h"

namespace Game::LiveOps::PiggyBank {

using enum OfferActivationResult;

PiggyBankLifecycleController::PiggyBankLifecycleController(Engine::Container& services)
    : OfferLifecycleController(services, services.Get<PiggyBankTimer>()) {}

bool PiggyBankLifecycleController::IsAvailable() const {
    const PiggyBankConfig& config = m_rewards.Config();
    return OfferLifecycleController::IsAvailable(config.startAfterLevel, config.notPaid, HasActiveOfferShow());
}

double PiggyBankLifecycleController::GetResolutionOffsetHours() const {
    if (!Bank().lastTimeOfferShown.IsNever()) return Bank().utcOffsetHours;
    const auto now = m_timer.CurrentTime();
    return now ? GetUtcOffsetHours(*now) : 0;
}

std::optional<Period> PiggyBankLifecycleController::TryGetCurrentSchedulePeriod() const {
    const auto now = m_timer.CurrentTime();
    return now ? GetRunningPeriod(m_rewards.Config().schedule, *now, GetResolutionOffsetHours()) : std::nullopt;
}

bool PiggyBankLifecycleController::IsActivated(const Period& period) const {
    const StoredTime shown = Bank().lastTimeOfferShown;
    if (shown.IsNever()) return false;
    if (shown.Utc() == period.start) return true;
    // Former saves did not keep the hours.
    const UtcTime now = *m_timer.CurrentTime();
    if (Bank().utcOffsetHours != 0 || GetUtcOffsetHours(now) == 0) return false;
    const auto live = GetRunningPeriod(m_rewards.Config().schedule, now, GetUtcOffsetHours(now));
    return live && shown.Utc() == live->start;
}

bool PiggyBankLifecycleController::HasActiveOfferShow() const {
    const auto period = TryGetCurrentSchedulePeriod();
    return period && IsActivated(*period) && !IsPurchased();
}

bool PiggyBankLifecycleController::HasNextInPeriod() const {
    return Bank().showTimesCount < MaxActivationsPerSchedulePeriod &&
           m_rewards.GetNextAvailableOfferTypeIndex(Bank().offerType) >= 0;
}

OfferActivationResult PiggyBankLifecycleController::EvaluateActivation() const {
    const auto period = TryGetCurrentSchedulePeriod();
    if (!period || !IsAvailable() || m_rewards.GetNextAvailableOfferTypeIndex(-1) < 0) return NotActive;
    if (!IsActivated(*period)) return NewShow;
    if (!IsPurchased()) return Continued;
    return HasNextInPeriod() ? NewShow : NotActive;
}

OfferActivationResult PiggyBankLifecycleController::TryActivate() {
    const auto result = EvaluateActivation();
    if (result == Continued) RepairContent();
    if (result == NewShow) BeginShow();
    return result;
}

void PiggyBankLifecycleController::BeginShow() {
    const auto period = TryGetCurrentSchedulePeriod();
    const double offsetHours = GetResolutionOffsetHours();
    const bool isFirst = Bank().lastTimeOfferShown.IsNever();
    // The second bank of a week begins with what lay in the first.
    const bool isSecond = IsActivated(*period);
    const int32_t offerType = m_rewards.GetNextAvailableOfferTypeIndex(isSecond ? Bank().offerType : -1);

    if (isFirst) {
        m_popup.SetFirstShowReady(true);
    } else {
        m_popup.SetNewShowReady(true);
    }
    Bank() = {.lastTimeOfferShown = period->start,
              .offerType = offerType,
              .showTimesCount = isSecond ? Bank().showTimesCount + 1 : 1,
              .finishReasonType = static_cast<int32_t>(OfferFinishReason::None),
              .earnedCoins = isSecond ? Bank().earnedCoins : 0,
              .contentId = m_rewards.GetValidContentIdFor(offerType),
              .utcOffsetHours = offsetHours};
    Save();
    m_logger.Debug("[PiggyBank] New show: isFirstShow={0}, OfferType={1}, EarnedCoins={2}, ShowTimesCount={3}", isFirst,
                   offerType, Bank().earnedCoins, Bank().showTimesCount);
}

// The configuration may have changed since the bank came.
void PiggyBankLifecycleController::RepairContent() {
    if (m_rewards.HasContentWithId(Bank().contentId.value_or(""))) return;
    Bank().contentId = m_rewards.GetValidContentIdFor(Bank().offerType);
    Save();
}

}
