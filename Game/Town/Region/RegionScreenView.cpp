#include "Game/Town/Region/RegionScreenView.h"

namespace Game::Town {

void RegionObjectBubbleView::Bind(const std::string& title, int32_t costStars, bool isAffordable) {
    m_title->SetText(title);
    m_cost->SetText(std::to_string(costStars));
    m_group->alpha = isAffordable ? 1.0f : 0.5f;
    m_buy->SetInteractable(isAffordable);
    m_tooDear->Owner().SetActive(!isAffordable);
}

Task<> RegionObjectBubbleView::ShowAsync(float delay) {
    m_animator->Show("hide", 1);
    co_await Seconds(delay);
    co_await m_animator->PlayToEnd("show");
}

void RegionScreenView::SetProgress(int32_t current, int32_t total) {
    m_fill->anchor.max.x = total < 1 ? 0 : static_cast<float>(current) / static_cast<float>(total);
    m_progress->SetText(std::to_string(current) + "/" + std::to_string(total));
}

void RegionScreenView::SetNextGift(int32_t current, int32_t required) {
    m_giftText->SetText(std::to_string(current) + "/" + std::to_string(required));
    m_gift->SetActive(true);
}

void RegionScreenView::OfferCompleteCity(const std::string& text, int32_t costStars) {
    m_completeCityText->SetText(text);
    m_completeCityCost->SetText(std::to_string(costStars));
    m_completeCity->Owner().SetActive(true);
}

void RegionScreenView::OfferNext(const std::string& text) {
    m_nextText->SetText(text);
    m_next->Owner().SetActive(true);
}

void RegionScreenView::HideOffers() {
    m_completeCity->Owner().SetActive(false);
    m_next->Owner().SetActive(false);
    m_stars->Owner().SetActive(false);
}

void RegionScreenView::ExplainStars(int32_t missing) {
    m_starsText->Say("Town/Stars", {std::to_string(missing)});
    m_stars->Owner().SetActive(true);
}

RegionObjectBubbleView& RegionScreenView::AcquireBubble() {
    if (m_freeBubbles.empty()) return Add<RegionObjectBubbleView>(*m_bubblesLayer, "Town/Bubble");
    RegionObjectBubbleView& bubble = *m_freeBubbles.back();
    m_freeBubbles.pop_back();
    return bubble;
}

void RegionScreenView::ReleaseBubble(RegionObjectBubbleView& bubble) {
    bubble.Hide();
    m_freeBubbles.push_back(&bubble);
}

void RegionScreenView::PlaceBubble(RegionObjectBubbleView& bubble, const Object* anchor, int32_t fallbackIndex) {
    if (anchor) {
        bubble.Owner().SetWorldPosition(anchor->WorldPosition());
    } else {
        bubble.Owner().SetPosition(Engine::Vector2{0, -FallbackBubbleSpacing * static_cast<float>(fallbackIndex)});
    }
}

}
