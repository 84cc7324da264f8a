#pragma once

#include <algorithm>

#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Shop/RewardTileView.h"

namespace Game::LiveOps::inline Events {

// A bubble with the contents of a chest that was tapped. Its template is LiveOps/RewardsBubble. Its parent must be
// centred horizontally on the screen.
class WinStreakInfoBubbleView : public BaseView {
public:
    // `x` is the position of the chest, measured from the middle of the screen.
    void Show(float x, std::span<const Shop::GameRewardEntry> rewards, const Shop::SpecialPackViewContentBuilder& builder,
              double seconds = 10) {
        constexpr float TileWidth = 176, Edges = 56, MostReach = 506;
        while (!m_rewards->Children().empty()) m_rewards->Children().back()->Destroy();
        builder.Build(rewards, [this]() -> Shop::IShopItemView& {
            return Add<Shop::RewardTileView>(*m_rewards, "LiveOps/BubbleReward");
        });
        const float width = TileWidth * static_cast<float>(std::max<size_t>(rewards.size(), 1)) + Edges;
        const float reach = std::max(0.0f, MostReach - width / 2);
        m_body->size.x = width;
        m_body->offset.x = std::clamp(x, -reach, reach);
        m_tail->offset.x = x;
        Owner().SetActive(true);
        m_staying = HideLaterAsync(seconds);
    }
    void Hide() {
        m_staying = {};
        Owner().SetActive(false);
    }

private:
    Task<> HideLaterAsync(double seconds) {
        co_await Seconds(seconds);
        Owner().SetActive(false);
    }

    Engine::Signal<> m_tappedElsewhere;
    Engine::Subscription m_hears = m_tappedElsewhere.Subscribe([this] { Hide(); });
    Control<Button> m_elsewhere{this, "Elsewhere", m_tappedElsewhere};
    Control<Engine::Area> m_body{this, "Body"};
    Control<Engine::Area> m_tail{this, "Tail"};
    Control<Object> m_rewards{this, "Body"};
    Task<> m_staying;
};

}
