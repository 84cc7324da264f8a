#pragma once

#include <string>
#include <string_view>

#include "Engine/Objects/Templates.h"
#include "Engine/Scene/Scene.h"
#include "Game/Board/Cards/Card.h"
#include "Game/Board/Look.h"

namespace Game::Board {

// Makes the cards of a level: each kind from its template, with its word or picture on it.
class CardFactory {
public:
    // Picture cards find theirs by the card's id with "(L)" behind it, and a small one with "(S)".
    // On the classic board they may lift and drop when they are turned face up.
    enum class Flip : uint8_t { Plain, Long };
    CardFactory(Engine::Templates& templates, const Engine::ISpriteSource& pictures, Look look, Flip flip)
        : m_templates(templates), m_pictures(pictures), m_look(look), m_flip(flip) {}

    Card& Make(Core::CardType type, std::string_view id, Engine::Object& parent);

private:
    Engine::Templates& m_templates;
    const Engine::ISpriteSource& m_pictures;
    Look m_look;
    Flip m_flip;
};

}
