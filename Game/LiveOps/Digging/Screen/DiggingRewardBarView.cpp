#include "Game/LiveOps/Digging/Screen/DiggingRewardBarView.h"

#include <cmath>

#include "Engine/Objects/World.h"
#include "Game/Services/Interface/LiveOps/ChestPictures.h"

namespace Game::LiveOps::Digging::inline Screen {

// The width of a stage in the row, including the gap to the next stage.
static constexpr float Step = 152;

void DiggingRewardBarItemView::Bind(const DiggingStageAwardSummary& award, State state,
                                    const Shop::SpecialPackViewContentBuilder& rewards) {
    m_tile->SetSprite(state == State::Claimed ? "swatch-green" : state == State::Current ? "tile-gold" : "tile-white");
    m_glow->SetActive(state == State::Current);
    m_chest->Owner().SetActive(award.IsChest());
    m_chest->SetSprite(Services::LiveOps::ChestPicture(award.chest) + (state == State::Claimed ? "-open" : ""));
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
        On(item.ChestTapped, [this, &item, &award] { ShowChestContents(item.Owner(), award); });
    }
    m_finalTapped = m_final->clicked.Subscribe([this] {
        if (!m_awards.empty()) ShowChestContents(m_final->Owner(), m_awards.back());
    });
    m_finalTick->Play(current > count ? "there" : "hidden");

    const auto items = static_cast<float>(m_items.size());
    const float filled = Step * (current >= count ? items : static_cast<float>(current) - 0.5f);
    const float before = m_snap ? m_filled->size.x : filled;
    m_filling = MoveAsync(before, filled, 0.4f, Engine::Ease::OutQuad, [this](float width) { m_filled->size.x = width; });

    m_scrolling = ScrollToAsync(current);
    if (!m_snap) ListenToDrags();
}

void DiggingRewardBarView::ListenToDrags() {
    m_snap = &m_scroll->Owner().Add<DiggingRewardBarScrollSnap>();
    On(m_snap->DragBegan, [this] {
        m_scrolling = {};
        HideBubbles();
    });
    On(m_snap->DragEnded, [this] { m_scrolling = SettleAsync(); });
}

Task<> DiggingRewardBarView::ScrollToAsync(int32_t stage) {
    constexpr double Delay = 0.65;
    co_await Seconds(Delay);
    const float to = stage > std::ssize(m_items) ? m_scroll->End() : Step * static_cast<float>(stage - 2);
    co_await MoveAsync(m_scroll->Position(), std::clamp(to, 0.0f, m_scroll->End()), 0.35f, Engine::Ease::OutCubic,
                       [this](float position) { m_scroll->SetPosition(position); });
}

Task<> DiggingRewardBarView::SettleAsync() {
    constexpr float SlowEnough = 60;
    constexpr int StepsInView = 3;
    if (std::ssize(m_items) <= StepsInView) co_return;
    for (float speed = SlowEnough + 1; speed > SlowEnough;) {
        const float before = m_scroll->Position();
        co_await Seconds(0);
        speed = std::abs(m_scroll->Position() - before) / static_cast<float>(World().Frame().Delta());
    }
    const float end = m_scroll->End();
    const float place = std::clamp(m_scroll->Position(), 0.0f, end);
    const float lower = Step * std::floor(place / Step);
    const float upper = std::min(lower + Step, end);
    co_await MoveAsync(place, place - lower > upper - place ? upper : lower, 0.18f, Engine::Ease::OutQuad,
                       [this](float position) { m_scroll->SetPosition(position); });
}

Task<> DiggingRewardBarView::MoveAsync(float from, float to, float seconds, Engine::Ease ease,
                                       std::function<void(float)> set) {
    for (float time = 0; time < seconds && from != to; time += static_cast<float>(World().Frame().Delta())) {
        set(from + (to - from) * Engine::Movement::Evaluate(ease, time / seconds));
        co_await Seconds(0);
    }
    set(to);
}

void DiggingRewardBarView::ShowChestContents(const Object& chest, const DiggingStageAwardSummary& award) {
    // The horizontal distance of the chest from the middle of the screen, in units of the interface.
    const auto* bubble = m_bubble->Owner().Parent();
    const float x = (bubble->WorldMatrix().Inverse() * chest.Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f})).x;
    constexpr double Staying = 2.5;
    m_bubble->Show(x, award.rewards, *m_rewards, Staying);
}

Task<> DiggingRewardBarView::AnimateStageClaimed(int32_t stageNumber) {
    constexpr double ToSeeIt = 0.25;
    if (stageNumber == std::ssize(m_awards)) {
        m_finalTick->Play("appear");
    } else if (stageNumber > 0 && stageNumber <= std::ssize(m_items)) {
        m_items[static_cast<size_t>(stageNumber - 1)]->SetClaimed();
    }
    co_await Seconds(ToSeeIt);
}

}
