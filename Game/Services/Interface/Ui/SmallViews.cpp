#include "Game/Services/Interface/Ui/SmallViews.h"

#include <cmath>

#include "Engine/Interface/Image.h"
#include "Engine/Movement/Properties.h"

namespace Game::Services::Ui {

RECORD_MEMBERS(LoaderRotator, "LoaderRotator", speed)
RECORD_MEMBERS(RewardCoinsMultiplierComponent, "RewardCoinsMultiplier", multiplierParent, multiplierText)
RECORD_MEMBERS(RewardedButtonLimitationView, "RewardedButtonLimitation", limitationRoot, limitRewardText)
RECORD_MEMBERS(RightToLeftUIAdapter, "RightToLeftUIAdapter", closeButton, horizontalLayoutGroups, texts)

void LoaderRotator::OnEnable() {
    AreaPart::OnEnable();
    m_turn.Kill();
    if (speed <= 0) return;
    m_turn = m_tweens.To(Engine::RotationOf(Owner()), {0, 0, -360}, 360 / speed)
                 .Relative()
                 .Eased(Engine::Movement::Ease::Linear)
                 .Looped(Engine::Forever, Engine::Loop::Onward);
    // The image fades in after half a second, so that it does not appear during short waits.
    auto* picture = Owner().Get<Engine::Image>();
    if (!picture) return;
    picture->color.a = 0;
    m_tweens.Run(*picture, 0.0f, 1.0f, 0.15f, [picture](float alpha) { picture->color.a = alpha; })
        .Delayed(0.5f)
        .Unscaled()
        .WhileActive();
}

void LoaderRotator::OnDisable() {
    m_turn.Kill();
    AreaPart::OnDisable();
}

std::string WithOneDigit(float number) {
    const long tenths = std::lround(number * 10);
    std::string text = std::to_string(tenths / 10);
    if (tenths % 10 != 0) text += "." + std::to_string(std::abs(tenths % 10));
    return text;
}

void RewardCoinsMultiplierComponent::SetMultiplier(float multiplier) {
    multiplierText->SetText("x" + WithOneDigit(multiplier));
}

void RewardedButtonLimitationView::SetVisible(bool isVisible) {
    m_isVisible = isVisible;
    Refresh();
}

void RewardedButtonLimitationView::Setup(int32_t remainingAmount, int32_t limitAmount) {
    m_remainingAmount = remainingAmount;
    limitRewardText->SetText(std::to_string(remainingAmount) + "/" + std::to_string(limitAmount));
    Refresh();
}

void RewardedButtonLimitationView::Refresh() { limitationRoot->SetActive(m_isVisible && m_remainingAmount > 0); }

void RightToLeftUIAdapter::Adapt() {
    AdaptCloseButton();
    AdaptHorizontalLayoutGroups();
    AdaptTexts();
}

void RightToLeftUIAdapter::AdaptCloseButton() {
    if (closeButton) closeButton->offset.x = -std::abs(closeButton->offset.x);
}

void RightToLeftUIAdapter::AdaptHorizontalLayoutGroups() {
    for (const auto& group : horizontalLayoutGroups) {
        if (group) group->reversed = true;
    }
}

void RightToLeftUIAdapter::AdaptTexts() {
    for (const auto& text : texts) {
        const bool isMiddleLeft = text && text->horizontal == Engine::Drawing::HorizontalAlign::Left &&
                                  text->vertical == Engine::Drawing::VerticalAlign::Middle;
        if (!isMiddleLeft) continue;
        text->horizontal = Engine::Drawing::HorizontalAlign::Right;
        text->Restyle();
    }
}

}
