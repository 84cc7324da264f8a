#pragma once

#include <map>
#include <vector>

#include "Game/Testers/Cheats.h"

namespace Game::Testers {

// All cheats, in the order of the catalogues. Of two with one name in one group the first one counts.
class CheatRegistry {
public:
    CheatRegistry(Tester& tester, std::vector<CheatCatalog> catalogs) : m_tester(tester), m_catalogs(std::move(catalogs)) {}

    // Gathers them, once. After an error the next call goes on where the last one has failed.
    void EnsureInitialized();

    const std::vector<SimpleCheat>& Cheats() const { return m_cheats; }
    // Null if there is none of that id.
    const SimpleCheat* TryGet(std::string_view id) const;
    // "[Gameplay] Win Level".
    static std::string GetId(const SimpleCheat& cheat);

private:
    Tester& m_tester;
    const std::vector<CheatCatalog> m_catalogs;
    size_t m_gathered = 0;  // catalogues
    std::vector<SimpleCheat> m_cheats;
    std::map<std::string, size_t, std::less<>> m_byId;
};

}
