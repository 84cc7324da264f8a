#include "Game/MainScreen/Rewards/RewardItemView.h"

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Interface/Ui/Flights/ScaleOut.h"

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
        co_await Services::Ui::ScaleOut(m_tweens, Root(), canvasGroup.Get());
        Consume();
    }
}

void RewardItemView::Consume() {
    if (canvasGroup) {
        canvasGroup->alpha = 0;
    } else {
        Owner().SetActive(false);
    }
}

}
