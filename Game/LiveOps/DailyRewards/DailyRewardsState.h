#pragma once

#include <algorithm>
#include <compare>
#include <optional>

#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Saves/Records/DailyRewards.h"

namespace Game::LiveOps::DailyRewards {

using Services::Configuration::DailyRewardsConfig;
using Services::Configuration::RewardPack;
using Services::Configuration::SpecialRewardPack;
using Services::Saves::DailyRewardsData;

// A date in the player's time zone.
struct RewardDate {
    int32_t year = 0;
    int32_t dayOfYear = -1;  // 1 to 366
    auto operator<=>(const RewardDate&) const = default;
};
// Empty before the first reward. Older saves contain no year. Then the year of `today` is used, or the year before if
// the date would be after `today`.
std::optional<RewardDate> LastReceivedDate(const DailyRewardsData& data, RewardDate today);

// Whether the configuration contains weeks, and rewards for each of them.
bool HasWeeks(const DailyRewardsConfig& config);

// The state of the calendar on one day. Requires a configuration for which `HasWeeks` is true.
class DailyRewardsState {
public:
    // `today` is empty while the time is unknown. Then no reward is available.
    DailyRewardsState(const DailyRewardsData& saved, const DailyRewardsConfig& config, std::optional<RewardDate> today);

    // The saved state, updated if a new week or a new round of gifts begins today. To receive a reward, change a copy
    // of it and save the copy.
    const DailyRewardsData& Data() const { return m_data; }
    const std::vector<RewardPack>& RewardsByDay() const { return m_week; }
    // The gifts, sorted by the number of claimed days that they require. May be empty.
    const std::vector<SpecialRewardPack>& MonthlyRewards() const { return m_gifts; }

    bool IsCurrentRewardDayClaimed() const { return m_isClaimed; }
    bool HasAvailableDayReward() const { return m_isAvailable; }
    // The index of the next reward in the week.
    int32_t NextDay() const;
    std::optional<int32_t> UnclaimedGift() const { return ReachedGift(m_data.receivedRewardsCount); }

    // For analytics. DayInWeek is the place of today's reward in the week, counted from 1. DaysTotal is the number of
    // days claimed in this round of gifts.
    int32_t DayInWeek() const { return (m_isClaimed ? std::max(m_data.lastReceivedRewardIndex, 0) : NextDay()) + 1; }
    int32_t DaysTotal() const;
    // Whether the player gets a gift together with today's reward, or can claim one already.
    bool IsMilestoneAvailable() const {
        return ReachedGift(m_data.receivedRewardsCount + (m_isAvailable ? 1 : 0)).has_value();
    }

private:
    std::optional<int32_t> ReachedGift(int32_t days) const;

    DailyRewardsData m_data;
    std::vector<RewardPack> m_week;
    std::vector<SpecialRewardPack> m_gifts;
    bool m_isClaimed = false;
    bool m_isAvailable = false;
};

}
