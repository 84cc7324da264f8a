#include "Game/MainScreen/Rewards/RewardItemView.h"

#include "Engine/Events/DisposableAction.h"
#include "Engine/Movement/Properties.h"

namespace Game::MainScreen {

using Engine::Task;
using Services::Windows::MainFlowRewardResolveContext;

RECORD_MEMBERS(RewardItemView, "MainFlowRewardItem", canvasGroup, root, amountRoot, amountText)

void RewardItemView::SetData(Services::Rewards::RewardType type, int32_t amount) {
    m_type = type;
    if (amountText) amountText->SetText(std::to_string(amount));
    if (amountRoot) amountRoot->SetActive(amount > 0);
}

Task<> RewardItemView::ResolveAsync(const MainFlowRewardResolveContext& context) {
    if (context.onResolveStarted) context.onResolveStarted(*this);
    const Engine::DisposableAction finished([this, life = Life(), onFinished = context.onResolveFinished] {
        if (*life && onFinished) onFinished(*this);
    });
    if (auto* animation = Owner().Get<Services::Windows::IMainFlowRewardResolveAnimation>()) {
        co_await animation->ResolveAsync(*this, context);
    } else {
        co_await PlayDefaultScaleOutAsync();
    }
}

Task<> RewardItemView::PlayDefaultScaleOutAsync() {
    constexpr float DefaultScaleOutDuration = 0.18f;
    constexpr float DefaultTargetScaleMultiplier = 0.75f;
    Engine::Object& object = Root();
    const Engine::Vector3 scale = object.Scale();
    co_await m_tweens
        .Run(object, 0.0f, 1.0f, DefaultScaleOutDuration,
             [this, &object, scale](float part) {
                 object.SetScale(scale * (1 + (DefaultTargetScaleMultiplier - 1) * part));
                 if (canvasGroup) canvasGroup->alpha = 1 - part;
             })
        .Unscaled()
        .Ended();
    Consume();
}

void RewardItemView::Consume() {
    if (canvasGroup) {
        canvasGroup->alpha = 0;
    } else {
        Owner().SetActive(false);
    }
}

}
