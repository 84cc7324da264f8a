#include "Game/Testers/QuickCheatsService.h"

#include <sstream>

namespace Game::Testers {

static const std::vector<std::string> Defaults{"[Gameplay] Win Level",      "[Gameplay] No Moves",
                                               "[Gameplay] Out Of Moves",   "[Currency] Add 10 WJ",
                                               "[Currency] Add 1000 coins", "[System] Server Time"};

QuickCheatsService::QuickCheatsService(Engine::Container& services)
    : m_preferences(services.Get<Engine::Files::Preferences>()) {
    // A saved list is used even if it is empty, because then the tester has unpinned everything.
    if (!m_preferences.Has(Key)) {
        m_ids = Defaults;
        return;
    }
    std::istringstream lines(m_preferences.GetText(Key));
    for (std::string id; std::getline(lines, id);) {
        if (id.find_first_not_of(" \t\r") != std::string::npos && !IsPinned(id)) m_ids.push_back(id);
    }
}

void QuickCheatsService::Pin(const std::string& id) {
    if (id.empty() || IsPinned(id)) return;
    m_ids.push_back(id);
    Save();
}

void QuickCheatsService::Unpin(const std::string& id) {
    if (std::erase(m_ids, id)) Save();
}

void QuickCheatsService::ResetToDefaults() {
    m_ids = Defaults;
    Save();
}

void QuickCheatsService::Save() {
    std::string lines;
    for (const std::string& id : m_ids) lines += (lines.empty() ? "" : "\n") + id;
    m_preferences.SetText(Key, lines);
    m_preferences.Save();
    Changed.Fire();
}

}
