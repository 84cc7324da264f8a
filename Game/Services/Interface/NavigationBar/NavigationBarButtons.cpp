#include "Game/Services/Interface/NavigationBar/NavigationBarButtons.h"

namespace Game::Services::NavigationBar {

void NavigationBarButtonView::Initialize(const NavigationBarButtonData& data) {
    m_id = data.id;
    m_title->SetTextByKey(data.localizationKey);
    m_icon->SetSprite(data.icon);
    On(m_button->clicked, [this] { Clicked.Fire(m_id); });
    SetSelected(false);
    SetBadge(false);
}

void NavigationBarButtonView::SetSelected(bool isSelected) {
    if (m_isSelected == isSelected) return;
    // A new button shows the last frame at once, without an animation.
    m_animator->Play(isSelected ? "open" : "closed", m_isSelected ? 0.0f : 1.0f);
    // The clip that plays when the bar becomes active again, for example after a window has covered it.
    m_animator->start = isSelected ? "open" : "closed";
    m_isSelected = isSelected;
    SortAs(isSelected);
}

void NavigationBarButtonView::SetFrontSorting(Ui::SortingLayerAndOrder sorting) {
    m_frontSorting = sorting;
    SortAs(m_isSelected.value_or(false));
}

void NavigationBarButtonView::SortAs(bool isSelected) {
    auto* canvas = Owner().Get<Ui::CanvasSortingOrderComponent>();
    if (!canvas || !m_frontSorting) return;
    if (isSelected) {
        canvas->OverrideSorting(*m_frontSorting);
    } else {
        canvas->DisableOverride();
    }
}

NavigationBarButtons CreateButtons(const NavigationBarConfig& config, Engine::Object& parent,
                                   const Velmora::Windows::ViewStyle& style,
                                   const std::function<bool(std::string_view tabId)>& isAvailable) {
    NavigationBarButtons made;
    for (const auto& data : config.buttons) {
        if (isAvailable && !isAvailable(data.id)) continue;
        Engine::Object& object = style.templates->Create(config.navigationBarButtonPrefab, parent, {{"look", style.look}});
        auto& view = object.Add<NavigationBarButtonView>();
        view.FindControls(style);
        view.Initialize(data);
        made.buttons.push_back(&view);
        made.tokens.push_back({data.uiTokenId, object});
    }
    return made;
}

}
