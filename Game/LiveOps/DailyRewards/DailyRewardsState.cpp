#include "Game/LiveOps/DailyRewards/DailyRewardsState.h"

#include <algorithm>

namespace Game::LiveOps::DailyRewards {

static constexpr auto DaysInWeek = static_cast<int32_t>(Services::Configuration::RewardsForTheWeek::Days);

std::optional<RewardDate> LastReceivedDate(const DailyRewardsData& data, RewardDate today) {
    const int32_t day = data.lastReceivedRewardDayOfYear;
    if (day < 0) return std::nullopt;
    if (data.lastReceivedRewardYear > 0) return RewardDate{data.lastReceivedRewardYear, day};
    return RewardDate{day > today.dayOfYear ? today.year - 1 : today.year, day};
}

bool HasWeeks(const DailyRewardsConfig& config) {
    return !config.rewardsByWeek.empty() &&
           std::ranges::none_of(config.rewardsByWeek, [](const auto& week) { return week.rewardsByDay.empty(); });
}

DailyRewardsState::DailyRewardsState(const DailyRewardsData& saved, const DailyRewardsConfig& config,
                                     std::optional<RewardDate> today)
    : m_data(saved) {
    if (today) {
        const auto last = LastReceivedDate(saved, *today);
        m_isClaimed = last == today;
        // If the date has gone back, for example in another time zone, there is no reward until it is after `last`
        // again.
        m_isAvailable = !last || *last < *today;
    }
    if (m_isAvailable && m_data.lastReceivedRewardIndex >= DaysInWeek - 1) {
        ++m_data.actualRewardWeekIndex;
        m_data.lastReceivedRewardIndex = -1;
    }
    const auto weeks = static_cast<int32_t>(config.rewardsByWeek.size());
    if (m_data.actualRewardWeekIndex < 0 || m_data.actualRewardWeekIndex >= weeks) m_data.actualRewardWeekIndex = 0;
    m_week = config.rewardsByWeek.at(static_cast<size_t>(m_data.actualRewardWeekIndex)).rewardsByDay;

    if (!config.enableMonthlyRewards || config.monthlyRewards.empty()) return;
    m_gifts = config.monthlyRewards;
    // `lastReceivedGiftIndex` can be too large if the configuration contained more gifts before.
    if (m_data.lastReceivedGiftIndex >= static_cast<int32_t>(m_gifts.size()) - 1 && m_data.lastReceivedGiftIndex >= 0) {
        m_data.lastReceivedGiftIndex = -1;
        m_data.receivedRewardsCount = 0;
    }
}

int32_t DailyRewardsState::NextDay() const {
    const int32_t next = m_data.lastReceivedRewardIndex + 1;
    return next >= 0 && next < DaysInWeek ? next : 0;
}

std::optional<int32_t> DailyRewardsState::ReachedGift(int32_t days) const {
    const int32_t next = std::max(m_data.lastReceivedGiftIndex, -1) + 1;
    if (next >= static_cast<int32_t>(m_gifts.size())) return std::nullopt;
    return days >= std::max(m_gifts[static_cast<size_t>(next)].daysRequired, 1) ? std::optional(next) : std::nullopt;
}

int32_t DailyRewardsState::DaysTotal() const {
    if (m_gifts.empty()) return 0;
    return std::clamp(m_data.receivedRewardsCount, 0, std::max(m_gifts.back().daysRequired, 1));
}

}
