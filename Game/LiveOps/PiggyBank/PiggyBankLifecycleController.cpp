#include "Game/LiveOps/PiggyBank/PiggyBankLifecycleController.h"

#include "Game/LiveOps/Offers/OfferLog.h"

namespace Game::LiveOps::PiggyBank {

using enum OfferActivationResult;

bool PiggyBankLifecycleController::IsAvailable() const {
    const PiggyBankConfig& config = m_rewards.Config();
    return MeetsConditions(config.startAfterLevel, config.notPaid, HasActiveOfferShow());
}

// All banks use the UTC offset of the player's first bank. Therefore `EventRun::isActive` stays true after a bank has
// ended.
EventRun PiggyBankLifecycleController::Run() const {
    const StoredTime shown = Bank().lastTimeOfferShown;
    return {{.start = shown.Utc(), .utcOffsetHours = Bank().utcOffsetHours}, !shown.IsNever()};
}

std::optional<Period> PiggyBankLifecycleController::TryGetCurrentSchedulePeriod() const {
    const auto now = Now();
    if (!now) return std::nullopt;
    const auto period = GetRunningPeriod(m_rewards.Config().schedule, *now, Run().UtcOffsetHoursAt(*now));
    LogPeriod(*now, period.value_or(Period{.utcOffsetHours = Run().UtcOffsetHoursAt(*now)}));
    return period;
}

// For support: explains why a player who has travelled or changed the clock misses a bank.
void PiggyBankLifecycleController::LogPeriod(UtcTime now, const Period& period) const {
    m_logger.Debug(
        "[ServerTime] [PiggyBank] ResolvePeriod - StartDateLocal: {0}, EndDateLocal: {1}, LocalNow: {2}, "
        "SavedOffsetAtStart: {3}, LiveDeviceOffset: {4}, SyncedUtc: {5}, offsetSource: {6}, found: {7}, StartDateUtc: {8}, "
        "EndDateUtc: {9}",
        ToLogText(UtcTime(period.LocalStart().time_since_epoch())), ToLogText(UtcTime(period.LocalEnd().time_since_epoch())),
        ToLogText(now + HoursToTicks(period.utcOffsetHours)), Bank().utcOffsetHours, GetUtcOffsetHours(now), ToLogText(now),
        Run().isActive ? "frozen" : "live", period.Contains(now), ToLogText(period.start), ToLogText(period.end));
}

bool PiggyBankLifecycleController::IsActivated(const Period& period) const {
    const StoredTime shown = Bank().lastTimeOfferShown;
    if (shown.IsNever()) return false;
    if (shown.Utc() == period.start) return true;
    // Older saves have no offset from UTC. It is read as 0, so `period` may be wrong. Therefore the period at the
    // current offset is compared, too.
    const UtcTime now = *Now();
    if (Bank().utcOffsetHours != 0 || GetUtcOffsetHours(now) == 0) return false;
    const auto live = GetRunningPeriod(m_rewards.Config().schedule, now, GetUtcOffsetHours(now));
    if (!live) return false;
    const bool isMatched = shown.Utc() == live->start;
    return LogAndReturn(isMatched,
                        "[PiggyBank] IsCurrentSchedulePeriodActivated: frozen offset was 0, fallback with liveOffset={0}, "
                        "liveStartUtc={1}, lastShown={2}, matched={3}",
                        GetUtcOffsetHours(now), ToLogText(live->start), ToLogText(shown.Utc()), isMatched);
}

bool PiggyBankLifecycleController::HasActiveOfferShow() const {
    const auto period = TryGetCurrentSchedulePeriod();
    return period && IsActivated(*period) && !IsPurchased();
}

std::optional<OfferShow> PiggyBankLifecycleController::GetShow() const {
    const auto period = TryGetCurrentSchedulePeriod();
    if (!period) return std::nullopt;
    return OfferShow{Bank().lastTimeOfferShown.Utc(), period->Duration()};
}

bool PiggyBankLifecycleController::StartTimer() {
    if (!Offer::StartTimer()) return false;
    m_logger.Debug("{0}Offer type: {1}, Activations: {2}", TimerLog, Bank().offerType, Bank().showTimesCount);
    return true;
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
    const bool isFirst = Bank().lastTimeOfferShown.IsNever();
    const bool isSecond = IsActivated(*period);
    m_logger.Debug(
        "[PiggyBank] ApplyNewShow: isNewSchedulePeriod={0}, isFirstShow={1}, LastTimeShown={2}, currentPeriod.StartUtc={3}, "
        "offsetHours={4}, OfferType={5}, EarnedCoins={6}, ShowTimesCount={7}, FinishReasonType={8}",
        !isSecond, isFirst, ToLogText(Bank().lastTimeOfferShown.Utc()), ToLogText(period->start), period->utcOffsetHours,
        Bank().offerType, Bank().earnedCoins, Bank().showTimesCount, Bank().finishReasonType);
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
              .utcOffsetHours = period->utcOffsetHours};
    Save();
}

// A newer configuration may no longer have the content of the bank.
void PiggyBankLifecycleController::RepairContent() {
    if (m_rewards.HasContentWithId(Bank().contentId.value_or(""))) return;
    Bank().contentId = m_rewards.GetValidContentIdFor(Bank().offerType);
    Save();
}

}
