#include "Tools/Levels/KeptDeals.h"

#include "Engine/Crypto/Hash.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"

#include <fstream>
#include <sstream>

namespace Tools::Levels {

std::string KeyOf(const LevelText& level, const Game::Core::Levels::LockerPattern* lockers) {
    std::string key = std::to_string(level.number) + " " + std::string(NameOf(level.difficulty));
    if (lockers) key += ", lockers " + Engine::Crypto::Sha256(Engine::ToJson(*lockers)).substr(0, 8);
    if (level.moves != 0) key += ", " + std::to_string(level.moves) + " moves";
    key += ":";
    for (const CategoryText& category : level.categories) {
        key += category.isOrdered ? " >" : " ";
        for (const WordText& word : category.words) key += word.isCut ? "x" : "o";
    }
    return key;
}

KeptDeals ReadDeals(const std::filesystem::path& file) {
    KeptDeals deals;
    std::ifstream stream(file);
    for (std::string line; std::getline(stream, line);) {
        // Skips all other lines, such as "=======" after a merge with conflicts.
        std::istringstream text(line);
        std::string key;
        ChosenDeal deal;
        if (std::getline(text, key, '=') && text >> deal.seed >> deal.moves) deals[key] = deal;
    }
    return deals;
}

void WriteDeals(const std::filesystem::path& file, const KeptDeals& deals) {
    std::ofstream stream(file);
    for (const auto& [key, deal] : deals) stream << key << "=" << deal.seed << " " << deal.moves << "\n";
}

}
