#pragma once

#include "Game/LiveOps/DailyRewards/DailyRewardsTimeSource.h"
#include "Game/LiveOps/FeaturePopupController.h"
#include "Game/LiveOps/LiveOpsModule.h"
#include "Game/Services/Interface/LiveOps/IDailyRewardsService.h"

namespace Game::LiveOps::DailyRewards {

using Services::LiveOps::DailyRewardsAnalyticsContext;

class DailyRewardsPopupController : public FeaturePopupController {
public:
    explicit DailyRewardsPopupController(Engine::Container& services) : FeaturePopupController(services, "Daily rewards") {}
};
class DailyRewardsGiftPopupController : public FeaturePopupController {
public:
    explicit DailyRewardsGiftPopupController(Engine::Container& services)
        : FeaturePopupController(services, "Daily rewards gift") {}
};

// Gives the player one reward a day, in weeks of seven rewards. After certain numbers of claimed days, there is also a
// gift. Missed days have no effect: the player continues with the next reward.
class DailyRewardsService : public LiveOpsModule, public Services::LiveOps::IDailyRewardsService {
public:
    explicit DailyRewardsService(Engine::Container& services);

    // Not fired when a new day begins.
    Engine::Signal<> Changed;

    bool IsAvailable() const override;
    // Whether the player can open the calendar now.
    bool IsOpen() const { return IsEnabled() && IsAvailable() && m_time.IsSynchronized(); }
    bool HasUnclaimedRewards() const { return HasUnclaimedDayReward() || HasUnclaimedGift(); }
    bool HasUnclaimedDayReward() const;
    // The index of the gift that the player can claim now, if there is one.
    std::optional<int32_t> HasUnclaimedGift() const;
    // Only valid while `IsAvailable` returns true.
    DailyRewardsState GetActualState() const;

    // `placement` is "widget" after a tap on the button, and "main" if the popup opens automatically. It opens
    // automatically only if there is a reward to claim, and only once a day, unless the game is restarted. If a gift
    // was left unclaimed, this function also gives it to the player.
    bool CanShowPopup(std::string_view placement) override;
    Task<> TryShowDailyRewardsPopupAsync(std::string placement) override { return ShowDailyRewardsPopupAsync(placement); }
    Task<> ShowDailyRewardsPopupAsync(std::string placement);

    // Coins and infinite lives only appear on their counters after a call to CreditAll: see RewardFlights/Landing.h.
    bool TryReceiveDayReward(int32_t dayIndex);
    bool TryReceiveGift(int32_t giftIndex);

    void MarkMainEntryProcessed() override { m_hasProcessedFirstMainEntry = true; }
    DailyRewardsAnalyticsContext GetAnalyticsContext() const override;

private:
    void TryReceivePendingGiftSilently();
    void Receive(const DailyRewardsData& received, std::span<const Services::Rewards::GameRewardEntry> rewards,
                 std::string source, std::string contentId);
    void NotifyChanged();

    DailyRewardsTimeSource& m_time = Get();
    DailyRewardsPopupController& m_popup = Get();
    const Configuration::DailyRewardsConfig& m_config = Get<Configuration::DailyRewardsConfig>();
    std::string m_lastPopupPlacement = "main";
    bool m_hasProcessedFirstMainEntry = false;
    std::optional<RewardDate> m_popupOpenedOn;
    Engine::Subscription m_synced;
};

}
