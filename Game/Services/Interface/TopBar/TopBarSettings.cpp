#include "Game/Services/Interface/TopBar/TopBarSettings.h"

#include <stdexcept>

#include "Engine/Files/Files.h"
#include "Engine/Json/JsonComments.h"
#include "Engine/Records/RecordJson.h"

namespace Game::Services::TopBar {

RECORD_MEMBERS(VisibilityIntent, "Game.Services.TopBar.VisibilityIntent", shown, appearAnimated, disappearAnimated,
               disappearDelay)
RECORD_MEMBERS(HighlightIntent, "Game.Services.TopBar.HighlightIntent", on, sorting, unhighlightDelay)
RECORD_MEMBERS(CounterIntent, "Game.Services.TopBar.CounterIntent", existence, visibility, baseSorting, highlight)
RECORD_MEMBERS(HoodAccessCounterEntry, "Game.Services.TopBar.HoodAccessCounterEntry", counterId, intent)
RECORD_MEMBERS(HoodAccessEntry, "Game.Services.TopBar.HoodAccessEntry", ids, counters, navigationBar)
RECORD_MEMBERS(HoodAccessConfig, "Game.Services.TopBar.HoodAccessConfig", windows, accesses)
RECORD_MEMBERS(HoodConfigItem, "Game.Services.TopBar.HoodConfigItem", counterId, prefab, order)
RECORD_MEMBERS(TopBarSettings, "Game.Services.TopBar.TopBarSettings", counters, access)

static constexpr const char* SettingsFile = "Assets/Settings/TopBar.json";

TopBarSettings ReadTopBarSettings() {
    TopBarSettings settings;
    const std::string text = Engine::Files::Read(SettingsFile).value_or("");
    if (const auto fault = Engine::OverwriteFromJson(settings, Engine::WithoutComments(text))) {
        throw std::runtime_error(std::string(SettingsFile) + ": " + *fault);
    }
    return settings;
}

}
