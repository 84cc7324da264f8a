#pragma once

#include <span>

#include "Game/LiveOps/DailyRewards/DailyRewardsState.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Shop/RewardTileView.h"

namespace Game::LiveOps::DailyRewards {

class DailyRewardsDayView : public BaseView {
public:
    enum class ViewState : uint8_t { Received, Available, NotAvailable };

    Signal<> Pressed;

    void Setup(int32_t day, ViewState state, const RewardPack& pack, const Shop::SpecialPackViewContentBuilder& builder);
    void Open(std::span<const Shop::GameRewardEntry> rewards, const Shop::SpecialPackViewContentBuilder& builder);
    void PlaceRewardsOver(std::span<IRewardItemView* const> items) const;

private:
    void ShowRewards(std::span<const Shop::GameRewardEntry> rewards, const Shop::SpecialPackViewContentBuilder& builder,
                     const char* tile);

    Control<Button> m_button{this, "", Pressed};
    Control<Animator> m_animator{this, ""};
    Control<Label> m_title{this, "Title"};
    Control<Object> m_rewards{this, "Rewards"};
};

class DailyRewardsGiftView : public BaseView {
public:
    Signal<> Pressed;

    void Setup(int32_t daysRequired, bool isReached, bool isReceived);
    void Reach();
    void Open();
    bool IsReceived() const { return m_isReceived; }

private:
    Control<Button> m_button{this, "Gift", Pressed};
    Control<Animator> m_gift{this, "Gift"};
    Control<Animator> m_point{this, "Point"};
    Control<Label> m_days{this, "Days"};
    bool m_isReached = false;
    bool m_isReceived = false;
};

}
