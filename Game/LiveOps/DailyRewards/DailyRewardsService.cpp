#include "Game/LiveOps/DailyRewards/DailyRewardsService.h"

#include "Game/RewardFlights/Landing.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::LiveOps::DailyRewards {

using Services::Rewards::GameRewardEntry;

DailyRewardsService::DailyRewardsService(Engine::Container& services)
    : LiveOpsModule(services, Services::LiveOps::FeatureIds::DailyRewards, "[daily_rewards]"),
      m_synced(m_time.OnTimeSynced.Subscribe([this] { NotifyChanged(); })) {}

void DailyRewardsService::NotifyChanged() {
    Changed.Fire();
    Get<Services::Notifications::NotificationRequests>().NotificationRescheduleRequested.Fire();
}

// ---- Available rewards

bool DailyRewardsService::IsAvailable() const { return m_config.minLevel < LevelNumber() && HasWeeks(m_config); }

DailyRewardsState DailyRewardsService::GetActualState() const {
    return {Data<DailyRewardsData>(), m_config, m_time.CurrentRewardDate()};
}

bool DailyRewardsService::HasUnclaimedDayReward() const { return IsOpen() && GetActualState().HasAvailableDayReward(); }

std::optional<int32_t> DailyRewardsService::HasUnclaimedGift() const {
    return IsOpen() ? GetActualState().UnclaimedGift() : std::nullopt;
}

// ---- Receiving rewards

bool DailyRewardsService::TryReceiveDayReward(int32_t dayIndex) {
    if (!HasUnclaimedDayReward()) return false;
    const DailyRewardsState state = GetActualState();
    if (dayIndex != state.NextDay()) return false;
    const RewardDate today = m_time.CurrentRewardDate().value();
    DailyRewardsData received = state.Data();
    received.lastReceivedRewardYear = today.year;
    received.lastReceivedRewardDayOfYear = today.dayOfYear;
    received.lastReceivedRewardIndex = dayIndex;
    if (m_config.enableMonthlyRewards) ++received.receivedRewardsCount;
    Receive(
        received, state.RewardsByDay()[static_cast<size_t>(dayIndex)].rewards, "daily_rewards",
        "daily_rewards_day_" + std::to_string(dayIndex + 1) + "_week_" + std::to_string(received.actualRewardWeekIndex + 1));
    return true;
}

bool DailyRewardsService::TryReceiveGift(int32_t giftIndex) {
    if (HasUnclaimedGift() != giftIndex) return false;
    const DailyRewardsState state = GetActualState();
    const auto& gift = state.MonthlyRewards()[static_cast<size_t>(giftIndex)];
    DailyRewardsData received = state.Data();
    received.lastReceivedGiftIndex = giftIndex;
    if (&gift == &state.MonthlyRewards().back()) {
        received.lastReceivedGiftIndex = -1;
        received.receivedRewardsCount = 0;
    }
    Receive(received, gift.rewards, "daily_rewards_milestone",
            "daily_rewards_milestone_" + std::to_string(gift.daysRequired));
    return true;
}

// The new state is set before the rewards are given, because listeners of the rewards may save at once.
void DailyRewardsService::Receive(const DailyRewardsData& received, std::span<const GameRewardEntry> rewards,
                                  std::string source, std::string contentId) {
    const DailyRewardsData before = std::exchange(Data<DailyRewardsData>(), received);
    try {
        Get<Services::Rewards::IRewardService>().Give(
            rewards, {.source = std::move(source),
                      .placement = "main",
                      .contentId = std::move(contentId),
                      .levelId = std::to_string(Data<Saves::UserProgressData>().lastOpenedLevelId),
                      .deferCoins = true});
    } catch (...) {
        Data<DailyRewardsData>() = before;  // nothing was given
        throw;
    }
    Save();
    NotifyChanged();
}

// Gives a gift that the player could not claim, for example because the game was closed.
void DailyRewardsService::TryReceivePendingGiftSilently() {
    if (m_popup.IsPopupOpen()) return;
    const auto gift = HasUnclaimedGift();
    if (gift && TryReceiveGift(*gift)) RewardFlights::CreditAll(Services());
}

// ---- Popup

bool DailyRewardsService::CanShowPopup(std::string_view placement) {
    TryReceivePendingGiftSilently();
    return IsOpen() && (placement == "widget" || (HasUnclaimedRewards() && m_popupOpenedOn != m_time.CurrentRewardDate()));
}

Task<> DailyRewardsService::ShowDailyRewardsPopupAsync(std::string placement) {
    if (!co_await EnsureLiveOpsEnabledAsync()) co_return;
    if (!CanShowPopup(placement) || m_popup.IsPopupOpen()) co_return;
    if (placement != "widget") m_popupOpenedOn = m_time.CurrentRewardDate();
    m_lastPopupPlacement = std::move(placement);
    co_await m_popup.ShowPopupAsync(Services::Windows::GameWindowsNames::DailyRewardsPopup,
                                    Services::Windows::DailyRewardsPopupPayload());
}

DailyRewardsAnalyticsContext DailyRewardsService::GetAnalyticsContext() const {
    if (!HasWeeks(m_config)) return {};
    const DailyRewardsState state = GetActualState();
    return {.entryPoint = m_lastPopupPlacement == "widget" ? "widget_click"
                          : m_hasProcessedFirstMainEntry   ? "auto_after_main"
                                                           : "auto_first_login",
            .dayInWeek = state.DayInWeek(),
            .weekIndex = state.Data().actualRewardWeekIndex + 1,
            .rewardAvailable = state.HasAvailableDayReward(),
            .daysTotal = state.DaysTotal(),
            .milestoneAvailable = state.IsMilestoneAvailable()};
}

}
