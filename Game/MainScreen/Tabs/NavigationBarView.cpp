#include "Game/MainScreen/Tabs/NavigationBarView.h"

namespace Game::MainScreen {

void NavigationBarView::AddButtons(const std::vector<NavigationBarButtonView*>& buttons) {
    m_buttons = buttons;
    for (auto* button : m_buttons) {
        On(button->Clicked, [this](const std::string& tabId) { TabTapped.Fire(tabId); });
    }
}

void NavigationBarView::SetSelectedTab(const std::string& tabId) {
    m_selectedTab = tabId;
    auto front = Services::Ui::GetSorting(*m_canvas);
    ++front.sortingOrder;
    for (auto* button : m_buttons) {
        button->SetFrontSorting(front);
        button->SetSelected(button->NavigationId() == tabId);
    }
}

void NavigationBarView::SetBadge(const std::string& tabId, bool hasBadge) {
    for (auto* button : m_buttons) {
        if (button->NavigationId() == tabId) button->SetBadge(hasBadge);
    }
}

void NavigationBarView::SetLook(const Services::NavigationBar::NavigationBarLook& look) {
    if (m_isShown != look.isShown) m_bar->Play(look.isShown ? "come" : "go");
    m_isShown = look.isShown;
    m_group->interactable = look.isInteractable;
    if (look.sortingOverride) {
        m_sorting->OverrideSorting(*look.sortingOverride);
    } else {
        m_sorting->DisableOverride();
    }
    SetSelectedTab(m_selectedTab);
}

}
