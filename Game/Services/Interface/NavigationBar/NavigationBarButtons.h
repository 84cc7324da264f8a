#pragma once

#include <functional>

#include "Engine/Movement/Clips/Animator.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarConfig.h"
#include "Game/Services/Interface/Ui/Sorting.h"
#include "Game/Services/Interface/UiTokens/UiTokensService.h"
#include "Modules/Windows/Control.h"

namespace Game::Services::NavigationBar {

// A button of the navigation bar, created from the template Common/NavigationTab. Its clips "open" and "closed" show
// whether its page is open.
class NavigationBarButtonView : public Velmora::Windows::BaseView {
public:
    // Passes the id of the tab.
    Engine::Signal<std::string> Clicked;

    void Initialize(const NavigationBarButtonData& data);
    const std::string& NavigationId() const { return m_id; }

    void SetSelected(bool isSelected);
    void SetBadge(bool isOn) { m_badge->SetActive(isOn); }
    // Sorting of the button's canvas while the button is selected. Has no effect if the button has no canvas of its
    // own.
    void SetFrontSorting(Ui::SortingLayerAndOrder sorting);

private:
    void SortAs(bool isSelected);

    Velmora::Windows::Control<Engine::Button> m_button{this, ""};
    Velmora::Windows::Control<Engine::Animator> m_animator{this, ""};
    Velmora::Windows::Control<Engine::Label> m_title{this, "Text"};
    Velmora::Windows::Control<Engine::Image> m_icon{this, "Icon"};
    Velmora::Windows::Control<Engine::Object> m_badge{this, "Dot"};
    std::string m_id;
    std::optional<bool> m_isSelected;
    std::optional<Ui::SortingLayerAndOrder> m_frontSorting;
};

struct NavigationBarButtons {
    std::vector<UiTokens::UiToken> tokens;
    std::vector<NavigationBarButtonView*> buttons;
};

NavigationBarButtons CreateButtons(const NavigationBarConfig& config, Engine::Object& parent,
                                   const Velmora::Windows::ViewStyle& style,
                                   const std::function<bool(std::string_view tabId)>& isAvailable = {});

}
