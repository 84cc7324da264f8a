#pragma once

#include "Game/Services/Interface/NavigationBar/NavigationBarButtons.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarPresence.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::MainScreen {

using Services::NavigationBar::NavigationBarButtonView;

class NavigationBarView : public WindowView {
public:
    NavigationBarView() {
        windowType = Velmora::Windows::WindowType::Overlay;
        ignoreBackButton = true;
    }

    Signal<std::string> TabTapped;

    Object& Content() { return *m_tabs; }
    void AddButtons(const std::vector<NavigationBarButtonView*>& buttons);
    void SetSelectedTab(const std::string& tabId);
    void SetBadge(const std::string& tabId, bool hasBadge);
    // If the bar is not interactable, it still blocks touches on the page behind it.
    void SetLook(const Services::NavigationBar::NavigationBarLook& look);

private:
    Control<Animator> m_bar{this, "Bar"};
    Control<Engine::Canvas> m_canvas{this, "Bar"};
    Control<Engine::CanvasGroup> m_group{this, "Bar"};
    Control<Services::Ui::CanvasSortingOrderComponent> m_sorting{this, "Bar"};
    Control<Object> m_tabs{this, "Tabs"};
    std::vector<NavigationBarButtonView*> m_buttons;
    std::string m_selectedTab;
    bool m_isShown = true;
};

}
