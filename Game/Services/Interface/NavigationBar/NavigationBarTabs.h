#pragma once

#include <set>
#include <string>

#include "Engine/Events/Signal.h"

// What the bar at the foot of the menu and the screens above it tell each other.
namespace Game::Services::NavigationBar {

// Says whether a tab exists for this player.
class INavigationBarTabGate {
public:
    virtual ~INavigationBarTabGate() = default;
    virtual bool IsAvailable(std::string_view tabId) const = 0;
};

class AllTabsAvailableGate : public INavigationBarTabGate {
public:
    bool IsAvailable(std::string_view) const override { return true; }
};

// For screens that want the bar to lead to another tab.
struct NavigationBarTabRequests {
    Engine::Signal<std::string> TabRequested;
};

// Whose page is open.
class NavigationBarTabState {
public:
    // With the id of the tab, or nothing.
    Engine::Signal<std::string> OpenTabChanged;

    bool IsBarActive() const { return m_isBarActive; }
    void SetBarActive(bool isActive) { m_isBarActive = isActive; }

    // Empty if none is open.
    const std::string& OpenTabId() const { return m_openTab; }
    void SetOpenTab(std::string tabId) {
        if (m_openTab == tabId) return;
        m_openTab = std::move(tabId);
        OpenTabChanged.Fire(m_openTab);
    }
    // Nothing happens if another one is open by now.
    void ClearOpenTab(std::string_view tabId) {
        if (m_openTab == tabId) SetOpenTab("");
    }

private:
    bool m_isBarActive = false;
    std::string m_openTab;
};

// Where something new waits.
class NavigationBarBadges {
public:
    Engine::Signal<std::string> BadgeChanged;

    bool HasBadge(const std::string& tabId) const { return m_badges.contains(tabId); }
    void SetBadge(const std::string& tabId, bool isOn) {
        if (tabId.empty() || HasBadge(tabId) == isOn) return;
        if (isOn) {
            m_badges.insert(tabId);
        } else {
            m_badges.erase(tabId);
        }
        BadgeChanged.Fire(tabId);
    }

private:
    std::set<std::string> m_badges;
};

}
