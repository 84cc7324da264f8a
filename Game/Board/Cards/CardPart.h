#pragma once

#include <vector>

#include "Engine/Objects/Component.h"
#include "Game/Board/Cards/CardSide.h"

namespace Game::Board {

// Makes its object a part of a card's picture that only shows on some of its sides, and perhaps only on special cards:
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
