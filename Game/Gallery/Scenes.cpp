#include "Game/Gallery/AccountScenes.h"
#include "Game/Gallery/BoardScenes.h"
#include "Game/Gallery/EffectScenes.h"
#include "Game/Gallery/EventsScene.h"
#include "Game/Gallery/Gallery.h"
#include "Game/Gallery/InterfaceScenes.h"
#include "Game/Gallery/LevelScenes.h"
#include "Game/Gallery/LosingScenes.h"
#include "Game/Gallery/MoveScene.h"
#include "Game/Gallery/MovementScenes.h"
#include "Game/Gallery/OfferScenes.h"
#include "Game/Gallery/PiggyBankScenes.h"
#include "Game/Gallery/RewardScenes.h"
#include "Game/Gallery/ShopScenes.h"
#include "Game/Gallery/StoryScenes.h"
#include "Game/Gallery/TestersScenes.h"
#include "Game/Gallery/TownScenes.h"
#include "Game/Gallery/WidgetScenes.h"
#include "Game/Gallery/WinningScenes.h"

namespace Game::Gallery {

std::vector<Scene> CodedScenes() {
    std::vector<Scene> scenes{
        CardsScene("classic"),
        CardsScene("new"),
        MoveScene("Board/Moves classic", Board::Look::Classic),
        MoveScene("Board/Moves new", Board::Look::New),
        EaseScene(),
        PopupScene(),
        EventsScene(),
        ControlsScene(),
        RivalsScene(),
        TextStylesScene(),
        GiveUpScene(),
        TwoGamesScene(),
        BirthdayOfferScene(),
        WinScene(),
        MovesToCoinsScene(),
        CoinsFlyScene(),
        RewardsFlyScene(),
    };
    for (auto& scene : EffectScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : MenuScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : ShopScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : StoryScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : LevelScreenScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : TownScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : PiggyBankScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : StarterOfferScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : TestersScenes()) scenes.push_back(std::move(scene));
    return scenes;
}

}
