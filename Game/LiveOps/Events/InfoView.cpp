#include "Game/LiveOps/Events/InfoView.h"

#include <algorithm>

#include "Game/Shop/RewardTileView.h"

namespace Game::LiveOps::inline Events {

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
