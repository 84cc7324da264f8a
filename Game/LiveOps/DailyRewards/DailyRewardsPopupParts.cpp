#include "Game/LiveOps/DailyRewards/DailyRewardsPopupParts.h"

#include <algorithm>

#include "Game/RewardFlights/Bought/RewardItemView.h"

namespace Game::LiveOps::DailyRewards {

void DailyRewardsDayView::Setup(int32_t day, ViewState state, const RewardPack& pack,
                                const Shop::SpecialPackViewContentBuilder& builder) {
    m_title->Say("DailyRewards/MainScreen/Day", {std::to_string(day + 1)});
    // On today's there is a button below its reward.
    const bool isBeside = state == ViewState::Available && pack.rewards.size() == 1;
    builder.Build(pack.rewards, [&]() -> Shop::IShopItemView& {
        return Add<Shop::RewardTileView>(*m_rewards,
                                         isBeside ? "LiveOps/DailyRewards/RewardOfToday" : "LiveOps/DailyRewards/Reward");
    });
    if (isBeside) m_tick->offset = {-30, -56};  // not on the amount
    m_animator->Play(state == ViewState::Received ? "received" : state == ViewState::Available ? "today" : "coming");
}

void DailyRewardsDayView::PutOver(std::span<IRewardItemView* const> items) const {
    const auto tiles = m_rewards->Children();
    for (size_t i = 0; i < std::min(items.size(), tiles.size()); ++i) {
        auto& item = dynamic_cast<RewardFlights::Bought::RewardItemView&>(*items[i]);
        item.HideText();
        item.RectTransform().LayOut();
        const Engine::Vector2 way = tiles[i]->Find("Icon")->WorldPosition() - item.RectTransform().Owner().WorldPosition();
        item.Owner().SetWorldPosition(item.Owner().WorldPosition() + way);
    }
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

void InfoView::SetRewards(std::span<const Shop::GameRewardEntry> rewards,
                          const Shop::SpecialPackViewContentBuilder& builder) {
    constexpr float TileWidth = 170, Edges = 70;
    while (!m_content->Children().empty()) m_content->Children().back()->Destroy();
    builder.Build(rewards, [this]() -> Shop::IShopItemView& {
        return Add<Shop::RewardTileView>(*m_content, "LiveOps/DailyRewards/Reward");
    });
    m_body->size.x = TileWidth * static_cast<float>(rewards.size()) + Edges;
}

void InfoView::ShowAt(const Object& place) {
    constexpr float HalfScreen = 520;
    Owner().SetWorldPosition(place.WorldPosition());
    const float x = Owner().Position().x;
    const float reach = std::max(0.0f, HalfScreen - m_body->size.x / 2);
    m_body->offset.x = std::clamp(x, -reach, reach) - x;
    m_animator->Play("show");
}

void InfoView::Hide() {
    if (IsShown()) m_animator->Play("hide");
}

}
