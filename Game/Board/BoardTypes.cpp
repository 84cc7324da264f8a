#include "Game/Board/BoardTypes.h"

#include "Engine/Application/Application.h"
#include "Game/Board/Boosters/StarterBoosterStartAnimation.h"
#include "Game/Board/Cards/Card.h"
#include "Game/Board/Cards/CardPart.h"
#include "Game/Board/Effects/Effect.h"
#include "Game/Board/Table/BoardView.h"
#include "Game/Board/Texts/FontChangerOnEnable.h"
#include "Game/Board/Texts/LocalizedTextMultiline.h"

namespace Game::Board {

void AddBoardTypes(Engine::Application& application) {
    auto& types = application.types;
    types.Add<CardPart>("CardPart");
    types.Add<BoardView>("BoardView");
    types.Add<Slot>("Slot");
    types.Add<RestoreStockView>("RestoreStockView");
    types.Add<RestartBubbleView>("RestartBubbleView");
    types.Add<FontChangerOnEnable>("FontChangerOnEnable");
    types.Add<LocalizedTextMultiline>("LocalizedTextMultiline", application.texts);
    types.Add<StockContainer>("StockContainer", application.tweens);
    types.Add<Effect>("Effect", application.tweens);
    types.Add<StarterBoosterStartAnimation>("StarterBoosterStartAnimation", application.tweens);
    types.Add<Card>("Card", application.tweens, application.colliders);
}

}
