#include "Game/LiveOps/Digging/Screen/DiggingRewardBarView.h"

#include "Engine/Movement/Ease.h"
#include "Engine/Objects/World.h"
#include "Game/Services/LiveOps/ChestPictures.h"

namespace Game::LiveOps::Digging::inline Screen {

// From one stage of the row to the next.
static constexpr float Step = 152;

void DiggingRewardBarItemView::Bind(const DiggingStageAwardSummary& award, State state,
                                    const Shop::SpecialPackViewContentBuilder& rewards) {
    m_tile->SetSprite(state == State::Claimed ? "swatch-green" : state == State::Current ? "tile-gold" : "tile-white");
    m_glow->SetActive(state == State::Current);
    m_chest->Owner().SetActive(award.IsChest());
    m_chest->SetSprite(Services::LiveOps::ChestPicture(award.chest));
    if (!award.IsChest()) {
        rewards.Build(award.rewards, [this]() -> Shop::IShopItemView& {
            m_single = &Add<Shop::RewardTileView>(*m_reward, "LiveOps/Digging/StepReward");
            return *m_single;
        });
    }
    m_button->SetInteractable(award.IsChest());
    m_tick->Play(state == State::Claimed ? "there" : "hidden");
    if (state == State::Claimed && m_single) m_single->SetText("");
}

void DiggingRewardBarItemView::SetClaimed() {
    m_tile->SetSprite("swatch-green");
    m_glow->SetActive(false);
    if (m_single) m_single->SetText("");
    m_tick->Play("appear");
}

void DiggingRewardBarView::Bind(std::vector<DiggingStageAwardSummary> awards, int32_t current,
                                const Shop::SpecialPackViewContentBuilder& rewards) {
    using enum DiggingRewardBarItemView::State;
    m_awards = std::move(awards);
    m_rewards = &rewards;
    while (!m_row->Children().empty()) m_row->Children().back()->Destroy();
    m_items.clear();
    const auto count = static_cast<int32_t>(m_awards.size());
    m_stage->SetText(std::to_string(std::min(current, count)) + " / " + std::to_string(count));
    for (const auto& award : m_awards) {
        if (award.stageNumber == count) break;
        auto& item = *m_items.emplace_back(&Add<DiggingRewardBarItemView>(*m_row, "LiveOps/Digging/Step"));
        item.Bind(award, award.stageNumber < current ? Claimed : award.stageNumber == current ? Current : Coming, rewards);
        On(item.ChestTapped, [this, &item, &award] { TellOfChest(item.Owner(), award); });
    }
    m_finalTapped = m_final->clicked.Subscribe([this] {
        if (!m_awards.empty()) TellOfChest(m_final->Owner(), m_awards.back());
    });
    m_finalTick->Play(current > count ? "there" : "hidden");
    m_filled->size.x = Step * static_cast<float>(current - 1) + Step / 2;
    m_scrolling = ScrollToAsync(current);
}

Task<> DiggingRewardBarView::ScrollToAsync(int32_t stage) {
    constexpr double Delay = 0.65;
    constexpr float Duration = 0.35f;
    co_await Seconds(Delay);
    const float from = m_scroll->Position();
    const float to = std::clamp(Step * static_cast<float>(stage - 2), 0.0f, m_scroll->End());
    for (float time = 0; time < Duration; time += static_cast<float>(World().Frame().Delta())) {
        m_scroll->SetPosition(from + (to - from) * Engine::Movement::Evaluate(Engine::Ease::OutCubic, time / Duration));
        co_await Seconds(0);
    }
    m_scroll->SetPosition(to);
}

void DiggingRewardBarView::TellOfChest(const Object& chest, const DiggingStageAwardSummary& award) {
    // From the middle of the screen, in units.
    const auto* bubble = m_bubble->Owner().Parent();
    const float x = (bubble->WorldMatrix().Inverse() * chest.Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f})).x;
    m_bubble->Show(x, award.rewards, *m_rewards);
}

Task<> DiggingRewardBarView::AnimateStageClaimed(int32_t stageNumber) {
    constexpr double ToSeeIt = 0.4;
    if (stageNumber == std::ssize(m_awards)) {
        m_finalTick->Play("appear");
    } else if (stageNumber > 0 && stageNumber <= std::ssize(m_items)) {
        m_items[static_cast<size_t>(stageNumber - 1)]->SetClaimed();
    }
    co_await Seconds(ToSeeIt);
}

}
