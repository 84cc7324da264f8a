#pragma once

#include <map>
#include <vector>

#include "Game/Testers/Cheats.h"

namespace Game::Testers {

// Of two cheats with the same name in a group, only the first is added.
class CheatRegistry {
public:
    CheatRegistry(Tester& tester, std::vector<CheatCatalog> catalogs) : m_tester(tester), m_catalogs(std::move(catalogs)) {}

    // Adds the cheats of all catalogues. If a catalogue throws an exception, the next call continues with this
    // catalogue.
    void EnsureInitialized();

    const std::vector<SimpleCheat>& Cheats() const { return m_cheats; }
    const SimpleCheat* TryGet(std::string_view id) const;
    // For example "[Gameplay] Win Level".
    static std::string GetId(const SimpleCheat& cheat);

private:
    Tester& m_tester;
    const std::vector<CheatCatalog> m_catalogs;
    size_t m_gathered = 0;  // number of catalogues whose cheats were added
    std::vector<SimpleCheat> m_cheats;
    std::map<std::string, size_t, std::less<>> m_byId;
};

}
