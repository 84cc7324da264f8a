#include "Game/LiveOps/DailyRewards/DailyRewardsPopupParts.h"

#include "Game/RewardFlights/Bought/RewardsStage.h"

namespace Game::LiveOps::DailyRewards {

using Shop::SpecialPackViewContentBuilder;

constexpr const char* RewardAboveAmount = "LiveOps/DailyRewards/Reward";

void DailyRewardsDayView::Setup(int32_t day, ViewState state, const RewardPack& pack,
                                const SpecialPackViewContentBuilder& builder) {
    m_title->SetTextByKey("DailyRewards/MainScreen/Day", {std::to_string(day + 1)});
    // Today's cell also has a button. To leave room for it, a single reward is shown beside its amount, not above it.
    const bool isBeside = state == ViewState::Available && pack.rewards.size() == 1;
    ShowRewards(pack.rewards, builder, isBeside ? "LiveOps/DailyRewards/RewardOfToday" : RewardAboveAmount);
    m_animator->Play(state == ViewState::Received ? "received" : state == ViewState::Available ? "today" : "coming");
}

void DailyRewardsDayView::Open(std::span<const Shop::GameRewardEntry> rewards,
                               const SpecialPackViewContentBuilder& builder) {
    ShowRewards(rewards, builder, RewardAboveAmount);
    m_animator->Play("open");
}

void DailyRewardsDayView::ShowRewards(std::span<const Shop::GameRewardEntry> rewards,
                                      const SpecialPackViewContentBuilder& builder, const char* tile) {
    while (!m_rewards->Children().empty()) m_rewards->Children().back()->Destroy();
    builder.Build(rewards, [&]() -> Shop::IShopItemView& { return Add<Shop::RewardTileView>(*m_rewards, tile); });
}

void DailyRewardsDayView::PlaceRewardsOver(std::span<IRewardItemView* const> items) const {
    RewardFlights::Bought::PlaceRewardsOver(items, *m_rewards);
}

void DailyRewardsGiftView::Setup(int32_t daysRequired, bool isReached, bool isReceived) {
    m_isReached = isReached;
    m_isReceived = isReceived;
    m_days->SetText(std::to_string(daysRequired));
    m_point->Play(isReached ? "reached" : "ahead");
    m_gift->Play(isReceived ? "received" : "closed");
}

void DailyRewardsGiftView::Reach() {
    if (!std::exchange(m_isReached, true)) m_point->Play("reach");
}

void DailyRewardsGiftView::Open() {
    if (!std::exchange(m_isReceived, true)) m_gift->Play("open");
}

}
