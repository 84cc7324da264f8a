#include "Game/RewardFlights/Bought/RewardItemView.h"

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Interface/Ui/Flights/ScaleOut.h"

namespace Game::RewardFlights::Bought {

RECORD_MEMBERS(RewardItemView, "RewardItem", icon, canvasGroup, root, amountText)

void RewardItemView::SetText(const std::string& text) {
    if (!amountText) return;
    amountText->SetTextOrKey(text);
    amountText->Owner().SetActive(true);
}

void RewardItemView::HideText() {
    if (amountText) amountText->Owner().SetActive(false);
}

void RewardItemView::SetVisible(bool isVisible) {
    if (canvasGroup) canvasGroup->alpha = isVisible ? 1.0f : 0.0f;
    Owner().SetActive(isVisible);
}

void RewardItemView::SetIcon(const std::string& sprite) {
    if (icon) icon->SetSprite(sprite);
}

void RewardItemView::SetTokenSprite(std::string_view sprite) {
    if (auto* tokens = Owner().Get<Services::Windows::ITokenSpriteResolve>()) tokens->SetTokenSprite(sprite);
}

Engine::Task<> RewardItemView::ResolveAsync(const Services::Windows::RewardResolveContext& context) {
    if (context.onResolveStarted) context.onResolveStarted(*this);
    const Engine::DisposableAction finished([this, life = Life(), onFinished = context.onResolveFinished] {
        if (*life && onFinished) onFinished(*this);
    });
    auto* animator = Owner().Get<Engine::Animator>();
    auto leaving = animator ? animator->PlayToEnd("leave") : Engine::Task<bool>();
    if (auto* animation = Owner().Get<Services::Windows::IRewardResolveAnimation>()) {
        co_await animation->ResolveAsync(*this, context);
    } else if (!animator || !co_await std::move(leaving)) {
        co_await Services::Ui::ScaleOut(m_tweens, Root(), canvasGroup.Get());
    }
    Consume();
}

void RewardItemView::Consume() {
    if (canvasGroup) canvasGroup->alpha = 0;
}

}
