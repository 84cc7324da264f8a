#include "Game/Board/Cards/CardPart.h"

#include <algorithm>

#include "Game/Core/Collections/Flags.h"

namespace Game::Board {

RECORD_MEMBERS(CardPart, "CardPart", on, facade)

bool CardPart::ShowsOn(CardSide side, CardFacade facades) const {
    return std::ranges::find(on, side) != on.end() && (facade == CardFacade::None || Core::HasFlag(facades, facade));
}

}
