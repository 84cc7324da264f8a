#include "Game/Level/LevelTutorials.h"

#include <algorithm>

#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Boosters/StarterBoosterService.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::Level {

using Core::BoosterType;
using enum GameplayStartupStep;

std::span<const LevelTutorial> LevelTutorials::All() {
    using View = Services::Windows::IGameWindowView;
    using namespace Services::Windows::GameWindowsNames;
    static const LevelTutorial all[] = {
        {InGameStreakTutorial, &View::OnInGameStreakTutorialShow, InGameStreakTutorialPopup},
        {WildJokerTutorial, &View::OnWildJokerTutorialShow, WildJokerTutorialPopup},
        {LockersTutorial, &View::OnLockersTutorialShow, LockersTutorialPopup},
        {MagnetCardTutorial, &View::OnMagnetCardTutorialShow, MagnetCardTutorialPopup},
        {HammerCardTutorial, &View::OnHammerCardTutorialShow, HammerCardTutorialPopup},
        {GoldenCardTutorial, &View::OnGoldenCardTutorialShow, GoldenCardTutorialPopup},
        {PuzzleCardTutorial, &View::OnPuzzleCardTutorialShow, PuzzleCardTutorialPopup},
        {MagnetPuzzleCardTutorial, &View::OnMagnetCardPuzzleTutorialShow, MagnetCardPuzzleTutorialPopup},
        {HammerLockerCardTutorial, &View::OnHammerCardLockerTutorialShow, HammerCardLockerTutorialPopup},
        {OrderedCategoryTutorial, &View::OnOrderedCategoryTutorialShow, OrderedCategoryTutorialPopup},
    };
    return all;
}

bool LevelTutorials::IsDue(GameplayStartupStep step) const {
    const auto& save = Get<Services::Saves::UserDataService>().Data();
    const int32_t level = save.userProgress.currentLevel + 1;
    const auto isAvailable = [&](BoosterType booster) {
        return Get<Services::Boosters::StarterBoosterService>().IsBoosterAvailable(booster, level);
    };
    switch (step) {
        case InGameStreakTutorial:
            return Get<Services::Configuration::InGameStreakConfig>().enable &&
                   save.inGameStreakData.shouldShowInGameStreakTutorial;
        case WildJokerTutorial:
            return !save.jokerTutorialData.tutorialShownNew;
        case LockersTutorial:
            return Get<Services::Configuration::LockersConfig>().enable &&
                   level >= Get<Services::Configuration::LockersConfig>().minLevel &&
                   !save.lockersTutorialData.isTutorialShown;
        case MagnetCardTutorial:
        case MagnetPuzzleCardTutorial:
            return !save.starterBoosterData.isMagnetCardTutorialShown && isAvailable(BoosterType::Magnet);
        case HammerCardTutorial:
        case HammerLockerCardTutorial:
            return !save.starterBoosterData.isHammerCardTutorialShown && isAvailable(BoosterType::Hammer);
        case GoldenCardTutorial:
            return !save.cascadeEventsData.persistentData.isGoldenCardTutorialShown;
        case PuzzleCardTutorial:
            return !save.puzzleCardTutorialData.isTutorialShown;
        case OrderedCategoryTutorial:
            return !save.orderedCategoryTutorialData.isTutorialShown;
        case None:
            break;
    }
    return false;
}

Engine::Task<bool> LevelTutorials::ShowAsync(GameplayStartupStep step) const {
    const auto tutorial = std::ranges::find(All(), step, &LevelTutorial::step);
    if (tutorial == All().end()) co_return false;
    // If the player quits the game while the joker tutorial is open, the win streak is lost.
    if (step == WildJokerTutorial) Get<Services::LiveOps::IWinStreakService>().SetUserAcceptedLoseStreak(true);
    auto& windows = Get<Velmora::Windows::StateWindows>();
    const auto window = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(tutorial->window);
    co_await Get<Velmora::Input::BlockableInput>().BlockWhileAppearing(windows.ShowAsync(window));
    co_return windows.IsRecorded(window);
}

}
