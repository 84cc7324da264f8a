#pragma once

#include <optional>

#include "Game/Services/Interface/Ui/Sorting.h"

namespace Game::Services::NavigationBar {

struct NavigationBarLook {
    bool isShown = true;
    bool isInteractable = false;
    // Draws the bar above other parts of the interface.
    std::optional<Ui::SortingLayerAndOrder> sortingOverride;
    RECORD(NavigationBarLook);
    bool operator==(const NavigationBarLook&) const = default;
};

// Visibility and sorting of the navigation bar, as set by the topmost screen.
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
