#include "Game/Level/Screen/GameplayDescriptionPanelView.h"

#include "Engine/Movement/Properties.h"

namespace Game::Level {

using Services::Windows::Description;

RECORD_MEMBERS(GameplayDescriptionPanelView, "GameplayDescriptionPanelView")

void GameplayDescriptionPanelView::SetDescriptionText(std::string_view key, Description kind) {
    if (!key.empty()) m_text->SetTextByKey(key);
    if (kind == Description::Hint) {
        Place(DescriptionPanelY, DescriptionPanelHeight);
        return AnimateDescriptionPanel();
    }
    Place(0, TutorialDescriptionPanelHeight);
    StopDescriptionAnimation();
    m_descriptionAnimation = m_tweens.NewSequence(Owner()).Append(Fade(1));
}

void GameplayDescriptionPanelView::HideImmediate() {
    StopDescriptionAnimation();
    m_group->alpha = 0;
}

void GameplayDescriptionPanelView::AnimateDescriptionPanel() {
    StopDescriptionAnimation();
    m_descriptionAnimation = m_tweens.NewSequence(Owner()).Append(Fade(1)).Wait(Hold).Append(Fade(0));
}

void GameplayDescriptionPanelView::Place(float y, float height) {
    m_panel->offset = {0, y};
    m_panel->size.y = height;
}

Engine::Tween GameplayDescriptionPanelView::Fade(float alpha) {
    return m_tweens.To(MemberOf(*m_group, &Engine::CanvasGroup::alpha), alpha, Duration);
}

}
