#include "Game/Flow/GameTypes.h"

#include "Game/Board/BoardTypes.h"
#include "Game/Level/LevelInstaller.h"
#include "Game/MainScreen/MainScreenInstaller.h"
#include "Game/OldTown/OldTownInstaller.h"
#include "Game/RewardFlights/Bought/RewardsInstaller.h"
#include "Game/Services/Interface/Ui/UiTypes.h"
#include "Game/Session/SessionInstaller.h"
#include "Game/Shop/ShopInstaller.h"
#include "Game/SingleLevel/PlainGameWindow.h"
#include "Game/TopBar/TopBarInstaller.h"
#include "Game/Town/TownInstaller.h"
#include "Game/Winning/WinningInstaller.h"

namespace Game::Flow {

void AddGameTypes(Engine::Application& application) {
    Services::Ui::AddUiTypes(application);
    Board::AddBoardTypes(application);
    Level::AddLevelTypes(application);
    Session::AddSessionTypes(application);
    Shop::AddShopTypes(application);
    TopBar::AddTopBarTypes(application);
    RewardFlights::Bought::AddRewardsTypes(application);
    Winning::AddWinningTypes(application);
    MainScreen::AddMainScreenTypes(application);
    OldTown::AddOldTownTypes(application);
    Town::AddTownTypes(application);
    SingleLevel::AddSingleLevelTypes(application);
}

}
