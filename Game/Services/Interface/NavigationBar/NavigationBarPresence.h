#pragma once

#include <optional>

#include "Game/Services/Interface/Ui/Sorting.h"

namespace Game::Services::NavigationBar {

struct NavigationBarLook {
    bool isShown = true;
    bool isInteractable = false;
    // If set, replaces the bar's usual sorting, for example to draw it in front of a window.
    std::optional<Ui::SortingLayerAndOrder> sortingOverride;
    RECORD(NavigationBarLook);
    bool operator==(const NavigationBarLook&) const = default;
};

// How the navigation bar is drawn, and whether it reacts to taps. The topmost screen decides this.
class NavigationBarPresence {
public:
    Engine::Signal<> Changed;

    const NavigationBarLook& Look() const { return m_look; }
    void Set(const NavigationBarLook& look) {
        if (look == m_look) return;
        m_look = look;
        Changed.Fire();
    }

private:
    NavigationBarLook m_look;
};

}
