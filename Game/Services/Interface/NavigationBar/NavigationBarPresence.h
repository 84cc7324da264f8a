#pragma once

#include <optional>

#include "Game/Services/Interface/Ui/Sorting.h"

namespace Game::Services::NavigationBar {

struct NavigationBarLook {
    bool isShown = true;
    bool isInteractable = false;
    std::optional<Ui::SortingLayerAndOrder> sortingOverride;
    RECORD(NavigationBarLook);
    bool operator==(const NavigationBarLook&) const = default;
};

// The current look of the navigation bar. Screens change it with HoodAccess::SetNavigationBar, not with Set.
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
