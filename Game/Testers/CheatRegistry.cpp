#include "Game/Testers/CheatRegistry.h"

namespace Game::Testers {

void CheatRegistry::EnsureInitialized() {
    for (; m_gathered < m_catalogs.size(); ++m_gathered) {
        const CheatCatalog& catalog = m_catalogs[m_gathered];
        if (catalog.initialize) catalog.initialize(m_tester);
        for (const Cheat& cheat : catalog.cheats) {
            SimpleCheat made{catalog.group, cheat.name, [this, run = cheat.run] { run(m_tester); }};
            if (m_byId.try_emplace(GetId(made), m_cheats.size()).second) m_cheats.push_back(std::move(made));
        }
    }
}

const SimpleCheat* CheatRegistry::TryGet(std::string_view id) const {
    const auto found = m_byId.find(id);
    return found == m_byId.end() ? nullptr : &m_cheats[found->second];
}

std::string CheatRegistry::GetId(const SimpleCheat& cheat) {
    return "[" + std::string(Engine::NameOf(cheat.group)) + "] " + cheat.name;
}

}
