#include "Game/Core/Worlds/CardMap.h"

namespace Game::Core::inline Worlds {

void CardMap::Add(CardHandle card, std::string id) {
    if (card.index >= m_ids.size()) {
        m_ids.resize(card.index + 1);
    }
    m_cards.try_emplace(id, card);
    m_ids[card.index] = std::move(id);
}

const std::string& CardMap::IdOf(CardHandle card) const {
    static const std::string none;
    return card.index < m_ids.size() ? m_ids[card.index] : none;
}

std::optional<CardHandle> CardMap::Find(std::string_view id) const {
    const auto found = m_cards.find(id);
    return found == m_cards.end() ? std::nullopt : std::optional(found->second);
}

void CardMap::Clear() {
    m_ids.clear();
    m_cards.clear();
}

}
