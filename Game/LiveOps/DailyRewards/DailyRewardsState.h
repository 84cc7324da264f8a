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

// A day of the player's own calendar.
struct RewardDate {
    int32_t year = 0;
    int32_t dayOfYear = -1;  // 1 to 366
    auto operator<=>(const RewardDate&) const = default;
};
// None before the first reward. Older saves know no year: it is the last one in which that day is not to come yet.
std::optional<RewardDate> LastReceivedDate(const DailyRewardsData& data, RewardDate today);

// Whether there are seven days to show. Without them there is no calendar.
bool HasWeeks(const DailyRewardsConfig& config);

// The calendar as it is on one day. It has to have weeks.
class DailyRewardsState {
public:
    // Without `today` the time is not known, and nothing is to be had.
    DailyRewardsState(const DailyRewardsData& saved, const DailyRewardsConfig& config, std::optional<RewardDate> today);

    // What has been received, with the week or the round of gifts that begins today already begun. Whoever changes the save goes
    // on from here.
    const DailyRewardsData& Data() const { return m_data; }
    const std::vector<RewardPack>& RewardsByDay() const { return m_week; }
    // Gifts for many days, those for the fewest first. Empty if there are none.
    const std::vector<SpecialRewardPack>& MonthlyRewards() const { return m_gifts; }

    bool IsCurrentRewardDayClaimed() const { return m_isClaimed; }
    bool HasAvailableDayReward() const { return m_isAvailable; }
    // The day of the week that comes next, from 0. Days that were missed take nothing away.
    int32_t NextDay() const;
    // The gift for which enough days have been claimed.
    std::optional<int32_t> UnclaimedGift() const { return ReachedGift(m_data.receivedRewardsCount); }

    // For analytics, where days are counted from 1.
    int32_t DayInWeek() const { return (m_isClaimed ? std::max(m_data.lastReceivedRewardIndex, 0) : NextDay()) + 1; }
    int32_t DaysTotal() const;
    // Whether today's reward brings a gift, or has.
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
