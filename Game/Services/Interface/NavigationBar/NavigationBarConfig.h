#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Modules/Windows/AnyPayload.h"

namespace Game::Services::NavigationBar {

// The places that the bar at the foot of the menu leads to.
namespace NavigationBarTabIds {
inline constexpr std::string_view Home = "MainWindow";
inline constexpr std::string_view Shop = "ShopView";
inline constexpr std::string_view ProgressMap = "ProgressMap";
}

struct NavigationBarButtonData {
    std::string id;  // of its tab
    std::string icon;
    std::string localizationKey;  // of its title
    std::string uiTokenId;        // by which others find the button
    RECORD(NavigationBarButtonData);
};

// `Assets/Data/NavigationBarConfig.json`.
struct NavigationBarConfig {
    std::string navigationBarButtonPrefab;
    std::vector<NavigationBarButtonData> buttons;  // from left to right
    RECORD(NavigationBarConfig);
};

// Where somebody wants to go: to a tab, or to another window.
struct NavigationRequest {
    std::string id;
    Velmora::Windows::AnyPayload payload = {};
};

}
