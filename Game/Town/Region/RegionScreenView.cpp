#include "Game/Town/Region/RegionScreenView.h"

#include "Engine/Interface/Layout.h"

namespace Game::Town {

void RegionObjectBubbleView::Bind(const std::string& title, int32_t costStars, bool isAffordable) {
    m_title->SetText(title);
    m_star->SetActive(costStars > 0);
    costStars > 0 ? m_cost->SetText(std::to_string(costStars)) : m_cost->SetTextByKey("Town/Free");
    m_group->alpha = isAffordable ? 1.0f : 0.5f;
    m_tail->SetActive(isAffordable);  // it would shine through the faded bubble
    m_buy->SetInteractable(isAffordable);
    m_tooExpensive->Owner().SetActive(!isAffordable);
}

Task<> RegionObjectBubbleView::ShowAsync(float delaySeconds) {
    m_animator->Show("hide", 1);
    co_await Seconds(delaySeconds);
    co_await m_animator->PlayToEnd("show");
}

void RegionFinaleView::Show(const std::string& place, const std::string& goOn) {
    if (!place.empty()) m_place->SetText(place);
    m_goOnText->SetText(goOn);
    m_animator->Play("show");
}

void RegionFinaleView::AddPlace(const std::string& postcard) {
    Add<BaseView>(*m_panel->Find("Places"), "Town/BuiltPlace", {{"postcard", postcard}});
}

std::vector<Object*> RegionFinaleView::AddRewards(const std::vector<Reward>& rewards) {
    const bool isLarge =
        rewards.size() == 1 && m_rewards->Get<Engine::RowLayout>()->direction == Engine::Direction::Vertical;
    std::vector<Object*> pictures;
    for (const auto& [icon, text] : rewards) {
        Engine::Templates::Parameters parameters{{"icon", icon}, {"text", text}};
        if (isLarge) parameters.insert({{"direction", "Vertical"}, {"size", "170"}, {"height", "260"}});
        pictures.push_back(Add<BaseView>(*m_rewards, "Town/Won", std::move(parameters)).Owner().Find("Icon"));
    }
    return pictures;
}

void RegionScreenView::SetProgress(int32_t current, int32_t total) {
    m_fill->anchor.max.x = total < 1 ? 0 : static_cast<float>(current) / static_cast<float>(total);
    m_progress->SetText(std::to_string(current) + "/" + std::to_string(total));
}

void RegionScreenView::SetNextGift(int32_t currentXp, int32_t requiredXp) {
    m_giftText->SetText(std::to_string(currentXp) + "/" + std::to_string(requiredXp));
    m_gift->SetActive(true);
}

void RegionScreenView::OfferCompleteCity(const std::string& text, int32_t costStars) {
    m_completeCityText->SetText(text);
    m_completeCityCost->SetText(std::to_string(costStars));
    m_completeCity->Owner().SetActive(true);
}

void RegionScreenView::HideOffer() {
    m_completeCity->Owner().SetActive(false);
    m_stars->Owner().SetActive(false);
}

void RegionScreenView::ExplainStars(int32_t missing) {
    m_starsText->SetTextByKey("Town/Stars", {std::to_string(missing)});
    m_stars->Owner().SetActive(true);
}

RegionFinaleView& RegionScreenView::AddFinale(const std::string& nextPostcard) {
    if (nextPostcard.empty()) return Add<RegionFinaleView>(*m_finale, "Town/AllBuilt");
    return Add<RegionFinaleView>(*m_finale, "Town/NextPlace", {{"postcard", nextPostcard}});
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
