#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Game/Services/Interface/NavigationBar/NavigationBarPresence.h"
#include "Game/Services/Interface/TopBar/IHoodCounterAvailabilityProvider.h"

// Contents of `Assets/Settings/TopBar.json`: the counters, and which of them each window needs.
namespace Game::Services::TopBar {

enum class ExistenceIntent : int32_t { Destroyed, Created };
ENUM_NAMES(ExistenceIntent, Destroyed, Created)

struct VisibilityIntent {
    bool shown = false;
    bool appearAnimated = false;
    // How the counter disappears when this window hides it, or when this window closes.
    bool disappearAnimated = false;
    float disappearDelay = 0;  // seconds
    RECORD(VisibilityIntent);
};

struct HighlightIntent {
    bool on = false;
    std::optional<Ui::SortingLayerAndOrder> sorting;  // default: GlobalSorting::DefaultHighlight
    float unhighlightDelay = 0;                       // seconds
    RECORD(HighlightIntent);
};

// The requests of one window for a counter. If a property is not set, the requests of earlier windows decide it.
struct CounterIntent {
    std::optional<ExistenceIntent> existence;
    std::optional<VisibilityIntent> visibility;
    std::optional<Ui::SortingLayerAndOrder> baseSorting;
    std::optional<HighlightIntent> highlight;
    RECORD(CounterIntent);
};

struct HoodAccessCounterEntry {
    HoodCounterId counterId = HoodCounterId::Coins;
    CounterIntent intent;
    RECORD(HoodAccessCounterEntry);
};

// The requests to the top bar from the windows with these ids. In HoodAccessConfig::accesses, `ids` contains
// HoodAccessIds instead.
struct HoodAccessEntry {
    std::vector<std::string> ids;
    std::vector<HoodAccessCounterEntry> counters;
    std::optional<NavigationBar::NavigationBarLook> navigationBar;
    RECORD(HoodAccessEntry);
};

struct HoodAccessConfig {
    std::vector<HoodAccessEntry> windows;
    std::vector<HoodAccessEntry> accesses;  // for parts of the game without a window
    RECORD(HoodAccessConfig);
};

struct HoodConfigItem {
    HoodCounterId counterId = HoodCounterId::Coins;
    std::string prefab;  // name of the template
    int32_t order = 0;   // position in the bar, lowest first
    RECORD(HoodConfigItem);
};

struct TopBarSettings {
    std::vector<HoodConfigItem> counters;
    HoodAccessConfig access;
    RECORD(TopBarSettings);
};

TopBarSettings ReadTopBarSettings();

}
