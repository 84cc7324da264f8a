#pragma once

#include "Game/LiveOps/DailyRewards/DailyRewardsTimeSource.h"
#include "Game/LiveOps/FeaturePopupController.h"
#include "Game/LiveOps/LiveOpsModule.h"
#include "Game/Services/Interface/LiveOps/IDailyRewardsService.h"

namespace Game::LiveOps::DailyRewards {

using Services::LiveOps::DailyRewardsAnalyticsContext;

// Opens the calendar.
class DailyRewardsPopupController : public FeaturePopupController {
public:
    explicit DailyRewardsPopupController(Engine::Container& services) : FeaturePopupController(services, "Daily rewards") {}
};
// Opens the gift for many days, above the calendar.
class DailyRewardsGiftPopupController : public FeaturePopupController {
public:
    explicit DailyRewardsGiftPopupController(Engine::Container& services)
        : FeaturePopupController(services, "Daily rewards gift") {}
};

// A reward for every day on which the player comes, one week after the other, and a gift after many days. A missed day takes
// nothing away: the next one goes on where the last one ended.
class DailyRewardsService : public LiveOpsModule, public Services::LiveOps::IDailyRewardsService {
public:
    explicit DailyRewardsService(Engine::Container& services);

    // Something was received, or can be from now on.
    Engine::Signal<> Changed;

    bool IsAvailable() const override;
    // Whether the player has a calendar today.
    bool IsOpen() const { return IsEnabled() && IsAvailable() && m_time.IsSynchronized(); }
    bool HasUnclaimedRewards() const { return HasUnclaimedDayReward() || HasUnclaimedGift(); }
    bool HasUnclaimedDayReward() const;
    std::optional<int32_t> HasUnclaimedGift() const;
    // For as long as there is a calendar: see `IsAvailable`.
    DailyRewardsState GetActualState() const;

    // The popup comes by itself at "main", once a day and if there is something to receive, and for a tap on the button at
    // "widget". Whoever closes it wants to play.
    bool CanShowPopup(std::string_view placement) override;
    Task<> TryShowDailyRewardsPopupAsync(std::string placement) override { return ShowDailyRewardsPopupAsync(placement); }
    Task<> ShowDailyRewardsPopupAsync(std::string placement);

    // Gives the reward of a day, counted from 0, and says whether it was due. The same for a gift. Coins and lives are counted
    // when they have arrived: see RewardFlights/Landing.h.
    bool TryReceiveDayReward(int32_t dayIndex);
    bool TryReceiveGift(int32_t giftIndex);

    void MarkMainEntryProcessed() override { m_hasProcessedFirstMainEntry = true; }
    DailyRewardsAnalyticsContext GetAnalyticsContext() const override;

private:
    void TryReceivePendingGiftSilently();
    void Receive(const DailyRewardsData& received, std::span<const Services::Rewards::GameRewardEntry> rewards,
                 std::string source, std::string contentId);
    void TellChanged();

    DailyRewardsTimeSource& m_time = Get();
    DailyRewardsPopupController& m_popup = Get();
    const Configuration::DailyRewardsConfig& m_config = Get<Configuration::DailyRewardsConfig>();
    std::string m_lastPopupPlacement = "main";
    bool m_hasProcessedFirstMainEntry = false;
    std::optional<RewardDate> m_greeted;
    Engine::Subscription m_synced;
};

}
