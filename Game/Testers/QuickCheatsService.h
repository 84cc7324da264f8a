#pragma once

#include <string>
#include <vector>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/Signal.h"
#include "Engine/Files/Preferences.h"

namespace Game::Testers {

// The cheats that the tester has pinned to the strip of QuickCheatsOverlay.
class QuickCheatsService {
public:
    static constexpr const char* Key = "QA_QuickCheats_PinnedIds_v2";

    explicit QuickCheatsService(Engine::Container& services);

    Engine::Signal<> Changed;

    const std::vector<std::string>& PinnedIds() const { return m_ids; }
    bool IsPinned(std::string_view id) const { return std::ranges::find(m_ids, id) != m_ids.end(); }
    void Pin(const std::string& id);
    void Unpin(const std::string& id);
    void Toggle(const std::string& id) { IsPinned(id) ? Unpin(id) : Pin(id); }
    void ResetToDefaults();

private:
    void Save();

    Engine::Files::Preferences& m_preferences;
    std::vector<std::string> m_ids;
};

}
