#include "Game/Gallery/BoardScenes.h"
#include "Game/Gallery/EffectScenes.h"
#include "Game/Gallery/Gallery.h"
#include "Game/Gallery/InterfaceScenes.h"
#include "Game/Gallery/LevelScene.h"
#include "Game/Gallery/LosingScenes.h"
#include "Game/Gallery/MoveScene.h"
#include "Game/Gallery/MovementScenes.h"
#include "Game/Gallery/StoryScenes.h"
#include "Game/Gallery/TownScenes.h"
#include "Game/Gallery/WidgetScenes.h"
#include "Game/Gallery/WinningScenes.h"

namespace Game::Gallery {

std::vector<Scene> CodedScenes() {
    using enum SingleLevel::LevelSeries::PlayedBy;
    std::vector<Scene> scenes{
        CardsScene("classic"),
        CardsScene("new"),
        LevelScene("Board/Played classic", "en", "12", Board::Look::Classic, Solver),
        LevelScene("Board/Played new", "en", "12", Board::Look::New, Solver),
        MoveScene("Board/Moves classic", Board::Look::Classic),
        MoveScene("Board/Moves new", Board::Look::New),
        EaseScene(),
        PopupScene(),
        ControlsScene(),
        RivalsScene(),
        TextStylesScene(),
        OutOfMovesScene(),
        GiveUpScene(),
        WinScene(),
        MovesToCoinsScene(),
        CoinsFlyScene(),
    };
    for (auto& scene : EffectScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : MenuScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : StoryScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : TownScenes()) scenes.push_back(std::move(scene));
    return scenes;
}

}
