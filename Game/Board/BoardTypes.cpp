#include "Game/Board/BoardTypes.h"

#include "Engine/Application/Application.h"
#include "Game/Board/Cards/Card.h"
#include "Game/Board/Cards/CardPart.h"

namespace Game::Board {

void AddBoardTypes(Engine::Application& application) {
    auto& types = application.types;
    types.Add<CardPart>("CardPart");
    types.Add<Card>("Card", [&] { return std::make_unique<Card>(application.tweens, application.colliders); });
}

}
