#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Modules/Windows/AnyPayload.h"

namespace Game::Services::NavigationBar {

namespace NavigationBarTabIds {
inline constexpr std::string_view Home = "MainWindow";
inline constexpr std::string_view Shop = "ShopView";
inline constexpr std::string_view ProgressMap = "ProgressMap";
}

struct NavigationBarButtonData {
    std::string id;
    std::string icon;
    std::string localizationKey;
    std::string uiTokenId;  // token by which other features find the button
    RECORD(NavigationBarButtonData);
};

// Contents of `Assets/Data/NavigationBarConfig.json`.
struct NavigationBarConfig {
    std::string navigationBarButtonPrefab;
    std::vector<NavigationBarButtonData> buttons;  // from left to right
    RECORD(NavigationBarConfig);
};

// A request to open a tab or another window.
struct NavigationRequest {
    std::string id;
    Velmora::Windows::AnyPayload payload = {};
};

}
