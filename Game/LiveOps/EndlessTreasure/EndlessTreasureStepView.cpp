#include "Game/LiveOps/EndlessTreasure/EndlessTreasureStepView.h"

#include "Game/RewardFlights/Bought/RewardsStage.h"
#include "Game/Shop/RewardTileView.h"

namespace Game::LiveOps::EndlessTreasure {

using enum EndlessTreasureStepKind;

void EndlessTreasureStepView::Setup(const EndlessTreasureStepViewData& step, bool hasGems, const StepContents& contents) {
    while (!m_rewards->Children().empty()) m_rewards->Children().back()->Destroy();
    contents.rewards.Build(step.rewards, [this]() -> Shop::IShopItemView& {
        return Add<Shop::RewardTileView>(*m_rewards, "LiveOps/EndlessTreasure/Reward");
    });
    // The current gift has room for 2.25 rewards beside its button. More rewards are drawn smaller to fit.
    constexpr float Most = 2.25f;
    m_rewards->SetScale(std::min(1.0f, Most / static_cast<float>(std::max<size_t>(step.rewards.size(), 1))));
    m_gems->SetActive(hasGems && step.resourceAmount > 0);
    m_gemCount->SetText("+" + std::to_string(step.resourceAmount));
    ShowPrice(step, step.kind == Paid ? contents.priceOf(step.productId) : Shop::PackPrice{"EndlessTreasure/Free"});
    m_animator->Play(step.isCurrent ? "current" : "coming");
}

void EndlessTreasureStepView::ShowPrice(const EndlessTreasureStepViewData& step, const Shop::PackPrice& price) {
    m_claim->Owner().SetActive(step.kind != Rewarded);
    m_watch->Owner().SetActive(step.kind == Rewarded);
    m_claim->SetPrice(price);
    m_watch->SetPrice(price);
    m_video->SetActive(true);
    const std::string& text = Shop::GetDisplayPrice(price, *m_lockedPrice);
    m_lockedPrice->SetTextOrKey(text);
    m_lockedPrice->Owner().SetActive(step.kind != Rewarded);
    m_lockedVideo->SetActive(step.kind == Rewarded);
    m_lockedLoader->SetActive(text.empty());
}

void EndlessTreasureStepView::SetLoading(bool isLoading) {
    m_video->SetActive(!isLoading);
    m_watch->SetPrice(isLoading ? Shop::PackPrice() : Shop::PackPrice{"EndlessTreasure/Free"});
}

void EndlessTreasureStepView::ShakeLock() {
    if (m_lock->Current().name != "shake") m_lock->Play("shake");
}

void EndlessTreasureStepView::PlaceRewardsOver(std::span<IRewardItemView* const> items) const {
    RewardFlights::Bought::PlaceRewardsOver(items, *m_rewards);
}

}
