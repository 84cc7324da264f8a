#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Game/Services/Interface/NavigationBar/NavigationBarPresence.h"
#include "Game/Services/Interface/TopBar/IHoodCounterAvailabilityProvider.h"

// What `Assets/Settings/TopBar.json` says: which counters there are, and what each window wants of them.
namespace Game::Services::TopBar {

enum class ExistenceIntent : int32_t { Destroyed, Created };
ENUM_NAMES(ExistenceIntent, Destroyed, Created)

struct VisibilityIntent {
    bool shown = false;
    bool appearAnimated = false;
    // How it goes when this holds no longer.
    bool disappearAnimated = false;
    float disappearDelay = 0;  // seconds
    RECORD(VisibilityIntent);
};

struct HighlightIntent {
    bool on = false;
    std::optional<Ui::SortingLayerAndOrder> sorting;  // GlobalSorting::DefaultHighlight unless said
    float unhighlightDelay = 0;                       // seconds
    RECORD(HighlightIntent);
};

// What somebody wants of a counter. About the rest others decide.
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

// What holds while one of these windows is open, or while something of this name goes on.
struct HoodAccessEntry {
    std::vector<std::string> ids;
    std::vector<HoodAccessCounterEntry> counters;
    std::optional<NavigationBar::NavigationBarLook> navigationBar;
    RECORD(HoodAccessEntry);
};

struct HoodAccessConfig {
    std::vector<HoodAccessEntry> windows;
    std::vector<HoodAccessEntry> accesses;
    RECORD(HoodAccessConfig);
};

struct HoodConfigItem {
    HoodCounterId counterId = HoodCounterId::Coins;
    std::string prefab;  // its template
    int32_t order = 0;   // the lowest stands first
    RECORD(HoodConfigItem);
};

struct TopBarSettings {
    std::vector<HoodConfigItem> counters;
    HoodAccessConfig access;
    RECORD(TopBarSettings);
};

// Throws std::runtime_error if the file is bad.
TopBarSettings ReadTopBarSettings();

}
