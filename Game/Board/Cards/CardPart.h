#pragma once

#include <vector>

#include "Engine/Objects/Component.h"
#include "Game/Board/Cards/CardSide.h"

namespace Game::Board {

// Shows its object only on some sides of a card, and optionally only on cards with a certain facade:
//
//     <CardPart on="Front, Strip" facade="Golden"/>
class CardPart : public Engine::Component {
public:
    std::vector<CardSide> on;
    CardFacade facade = CardFacade::None;

    bool ShowsOn(CardSide side, CardFacade facades) const;

    RECORD(CardPart);
};

}
