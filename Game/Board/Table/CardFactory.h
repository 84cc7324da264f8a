#pragma once

#include <string>
#include <string_view>

#include "Engine/Objects/Templates.h"
#include "Engine/Scene/Scene.h"
#include "Game/Board/Cards/Card.h"
#include "Game/Board/Look.h"

namespace Game::Board {

class CardFactory {
public:
    // How cards of the classic board turn face up. With Long, they also rise and drop.
    enum class Flip : uint8_t { Plain, Long };

    // `pictures` contains two sprites for each picture card, for example "apple(L)" and the smaller "apple(S)".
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
