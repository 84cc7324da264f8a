#pragma once

#include "Game/LiveOps/DailyRewards/DailyRewardsPopupParts.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsService.h"
#include "Game/LiveOps/Events/InfoView.h"
#include "Game/RewardFlights/Bought/RewardsStage.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"

namespace Game::LiveOps::DailyRewards {

struct IDailyRewardsPopupView : RewardFlights::Bought::IRewardsStage {
    Signal<> ClosePressed;
    Signal<int32_t> DayPressed, GiftPressed;  // counted from 0

    // If a gift is due, the progress bar starts one day short of the gift. `ShowDaysAsync` animates the rest.
    virtual void Setup(const DailyRewardsState& state, const Shop::SpecialPackViewContentBuilder& builder) = 0;
    virtual Task<> ShowDaysAsync(int32_t days) = 0;
    virtual void SetCloseEnabled(bool isEnabled) = 0;

    virtual void OpenDay(int32_t day, std::span<const Shop::GameRewardEntry> rewards,
                         const Shop::SpecialPackViewContentBuilder& builder) = 0;
    virtual void OpenGift(int32_t gift) = 0;
    // Places each reward over its picture in the cell of the day. Its flight starts there.
    virtual void PlaceRewardsOverDay(int32_t day, std::span<IRewardItemView* const> items) = 0;

    virtual void ShowNextDayHint(int32_t nextDay) = 0;
    // Shows nothing if the player has already received the gift. Returns whether the contents are visible now.
    virtual bool ToggleGiftContent(int32_t gift, std::span<const Shop::GameRewardEntry> rewards,
                                   const Shop::SpecialPackViewContentBuilder& builder) = 0;
    virtual void HideInfo() = 0;
};

class DailyRewardsPopupView
    : public RewardFlights::Bought::RewardsStageView<GameAnimatedWindowView, IDailyRewardsPopupView> {
public:
    void PreInitialize() override;
    void Setup(const DailyRewardsState& state, const Shop::SpecialPackViewContentBuilder& builder) override;
    Task<> ShowDaysAsync(int32_t days) override;
    void SetCloseEnabled(bool isEnabled) override { m_close->interactable = isEnabled; }

    void OpenDay(int32_t day, std::span<const Shop::GameRewardEntry> rewards,
                 const Shop::SpecialPackViewContentBuilder& builder) override {
        m_days.at(static_cast<size_t>(day))->Open(rewards, builder);
    }
    void OpenGift(int32_t gift) override;
    void PlaceRewardsOverDay(int32_t day, std::span<IRewardItemView* const> items) override {
        m_days.at(static_cast<size_t>(day))->PlaceRewardsOver(items);
    }

    void ShowNextDayHint(int32_t nextDay) override;
    bool ToggleGiftContent(int32_t gift, std::span<const Shop::GameRewardEntry> rewards,
                           const Shop::SpecialPackViewContentBuilder& builder) override;
    void HideInfo() override;

private:
    void SetupGifts(const DailyRewardsState& state);
    // The filled part of the bar, from 0 to 1. The gifts are placed at equal distances, although the numbers of days
    // between them differ.
    float FillAt(int32_t days) const;
    void ShowDays(int32_t days);

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Object> m_milestones{this, "Milestones"};
    Control<Label> m_count{this, "Count"};
    Control<Engine::Area> m_fill{this, "Fill"};
    Control<Object> m_giftsPlace{this, "Gifts"};
    Control<Object> m_week{this, "Week"};
    Control<Object> m_lastDay{this, "LastDay"};
    Control<Object> m_infos{this, "Infos"};

    std::vector<DailyRewardsDayView*> m_days;
    std::vector<DailyRewardsGiftView*> m_gifts;
    std::vector<int32_t> m_giftDays;
    int32_t m_shownDays = 0;
    InfoView* m_dayInfo = nullptr;
    InfoView* m_giftInfo = nullptr;
    int32_t m_shownGift = 0;
};

// The calendar of daily rewards.
class DailyRewardsPopupPresenter : public Presenter<IDailyRewardsPopupView, DailyRewardsPopupPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override;

private:
    void OnDayPressed(int32_t day);
    void OnGiftPressed(int32_t gift);
    Task<> ReceiveDayAsync(int32_t day);
    // Returns whether any reward was shown.
    Task<bool> FlyDayAsync(int32_t day, std::vector<Services::Rewards::GameRewardEntry> rewards);
    Task<> ReceiveGiftAsync(int32_t gift);
    void TrackAction(const char* action, std::string context);

    DailyRewardsService& m_service = Get();
    Shop::SpecialPackViewContentBuilder& m_rewards = Get();
    bool m_isReceiving = false;
    // The analytics context from just before the latest gift was claimed. Later actions are still tracked with it.
    std::string m_contextOfGift;
};

}
