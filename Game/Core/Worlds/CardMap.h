#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Worlds {

// The ids of the cards: texts such as "apple", by which files and pictures know them. Works both ways.
class CardMap {
public:
    // An id that is taken stays with the card that has it.
    void Add(CardHandle card, std::string id);

    // Empty for a card without one.
    const std::string& IdOf(CardHandle card) const;
    std::optional<CardHandle> Find(std::string_view id) const;

    void Clear();

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    std::vector<std::string> m_ids;
    std::unordered_map<std::string, CardHandle, Hash, std::equal_to<>> m_cards;
};

}
