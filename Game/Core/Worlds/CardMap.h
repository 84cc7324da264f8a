#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Worlds {

// Maps the handles of cards to their ids and back.
class CardMap {
public:
    // If the id is already in use, Find keeps returning its first card.
    void Add(CardHandle card, std::string id);

    // Returns an empty text for a card without an id.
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
