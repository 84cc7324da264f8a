#pragma once

#include "Engine/Records/OtherMembers.h"
#include "Game/Services/Foundation/Saves/Records/CascadeEvents.h"
#include "Game/Services/Foundation/Saves/Records/DailyRewards.h"
#include "Game/Services/Foundation/Saves/Records/Digging.h"
#include "Game/Services/Foundation/Saves/Records/LavaQuest.h"
#include "Game/Services/Foundation/Saves/Records/Lives.h"
#include "Game/Services/Foundation/Saves/Records/Meta.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Foundation/Saves/Records/OldTown.h"
#include "Game/Services/Foundation/Saves/Records/Popups.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/PuzzleEvent.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Game/Services/Foundation/Saves/Records/StarterBoosters.h"
#include "Game/Services/Foundation/Saves/Records/WeekendRace.h"
#include "Game/Services/Foundation/Saves/Records/WinStreak.h"

namespace Game::Services::Saves {

// Everything that a player has reached, in one record: a part for each feature that keeps something. Features change
// their part in place and then ask for it to be saved, so the record stays where it is for as long as the game runs.
struct UserData {
    UserProgressData userProgress;
    UserSettingsData userSettings;
    RateUsData rateUsData;
    JokerTutorialData jokerTutorialData;
    ShopData shopData;
    AdsLimitationState adsLimitationState;
    NoInternetData noInternet;
    UpdatePopupData updatePopupData;
    CompensationData compensationData;
    WinStreakData winStreakData;
    InGameStreakData inGameStreakData;
    StarterOfferData starterOfferData;
    PiggyBankData piggyBankData;
    LockersTutorialData lockersTutorialData;
    WeekendRaceEventData weekendRaceEventData;
    UserDynamicDifficultyData dynamicDifficultyData;
    LivesData livesData;
    PuzzleCardTutorialData puzzleCardTutorialData;
    DailyRewardsData dailyRewardsData;
    CascadeEventsData cascadeEventsData;
    PuzzleEventData puzzleEventData;
    QuestsData questsData;
    MovesOfferSaveData movesOfferData;
    DecoyOfferData decoyOfferData;
    StarterBoosterData starterBoosterData;
    PendingStarterBoosterSelectionData pendingStarterBoosterSelectionData;
    LavaQuestsProfile lavaQuestsProfile;
    OrderedCategoryTutorialData orderedCategoryTutorialData;
    DiggingEventData diggingEventData;
    DiggingTutorialData diggingTutorialData;
    PendingCoinAwardsData pendingCoinAwards;
    PendingInfiniteLivesAwardsData pendingInfiniteLivesAwards;
    EndlessTreasureData endlessTreasureData;
    OfferShowIterationData offerShowIterationData;
    MetaData metaData;
    AppsflyerData appsflyerData;
    PayerRvLimitData payerRvLimitData;
    AdSettingsSyncState adSettingsSyncState;
    BirthdayOfferData birthdayOfferData;
    std::vector<StartedPurchase> startedPurchases;  // the latest one last
    OldTownData oldTownData;
    Engine::OtherMembers others;  // the records of features that bring their own. See UserDataService::Data

    RECORD(UserData);

    // Limits of a day that a save knows nothing of begin when it is read.
    void AfterLoad();

    // Written in the source file: here, every source that copies one would compile all of their members again.
    UserData();
    UserData(const UserData&);
    UserData(UserData&&) noexcept;
    UserData& operator=(const UserData&);
    UserData& operator=(UserData&&) noexcept;
    ~UserData();
};

// The save of a new player.
UserData NewUserData(Engine::LocalTime now);

// Drops what a damaged or foreign save would break the game with; its features make it anew. Gives the names of what went.
std::vector<std::string> Repair(UserData& data);

}
