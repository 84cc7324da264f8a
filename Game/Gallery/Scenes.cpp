#include "Game/Gallery/Gallery.h"
#include "Game/Gallery/Scenes/AccountScenes.h"
#include "Game/Gallery/Scenes/BoardScenes.h"
#include "Game/Gallery/Scenes/CascadeEventScenes.h"
#include "Game/Gallery/Scenes/DailyRewardsScenes.h"
#include "Game/Gallery/Scenes/DiggingScenes.h"
#include "Game/Gallery/Scenes/EndlessTreasureScenes.h"
#include "Game/Gallery/Scenes/IsometricScenes.h"
#include "Game/Gallery/Scenes/LavaQuestScenes.h"
#include "Game/Gallery/Scenes/LevelScenes.h"
#include "Game/Gallery/Scenes/LosingScenes.h"
#include "Game/Gallery/Scenes/OfferScenes.h"
#include "Game/Gallery/Scenes/OldTownScenes.h"
#include "Game/Gallery/Scenes/PiggyBankScenes.h"
#include "Game/Gallery/Scenes/PuzzleEventScenes.h"
#include "Game/Gallery/Scenes/RewardScenes.h"
#include "Game/Gallery/Scenes/ShopScenes.h"
#include "Game/Gallery/Scenes/StoryScenes.h"
#include "Game/Gallery/Scenes/TestersScenes.h"
#include "Game/Gallery/Scenes/TownScenes.h"
#include "Game/Gallery/Scenes/WeekendRaceScenes.h"
#include "Game/Gallery/Scenes/WinStreakScenes.h"
#include "Game/Gallery/Scenes/WinningScenes.h"
#include "Game/Gallery/Workbench/EffectScenes.h"
#include "Game/Gallery/Workbench/EventsScene.h"
#include "Game/Gallery/Workbench/InterfaceScenes.h"
#include "Game/Gallery/Workbench/MeshScenes.h"
#include "Game/Gallery/Workbench/MoveScene.h"
#include "Game/Gallery/Workbench/MovementScenes.h"
#include "Game/Gallery/Workbench/WidgetScenes.h"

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
        LongListScene(),
        TextStylesScene(),
        GiveUpScene(),
        SaveConflictScene(),
        BirthdayOfferScene(),
        WinScene(),
        MovesToCoinsScene(),
        CoinsFlyScene(),
        GoodMovesScene(),
        RewardsFlyScene(),
    };
    for (auto& scene : EffectScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : MeshScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : MenuScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : ShopScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : StoryScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : LevelScreenScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : TownScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : OldTownScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : LavaQuestScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : PiggyBankScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : DiggingScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : WinStreakScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : CascadeEventScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : PuzzleEventScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : StarterOfferScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : DailyRewardsScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : WeekendRaceScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : EndlessTreasureScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : IsometricScenes()) scenes.push_back(std::move(scene));
    for (auto& scene : TestersScenes()) scenes.push_back(std::move(scene));
    return scenes;
}

}
