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

// The player's save: one record with a part for each feature that stores something. Features change their part in place
// and then request a save, so the record must stay at the same address while the game runs.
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
    std::vector<StartedPurchase> startedPurchases;
    OldTownData oldTownData;
    Engine::OtherMembers others;  // records that features have added; see UserDataService::Data

    RECORD(UserData);

    // Sets the `resetDate` of the ad limits to the current time if the save does not have it.
    void AfterLoad();

    // Defined in the .cpp file. Otherwise, every source file that copies the record would compile the copying of all its
    // members.
    UserData();
    UserData(const UserData&);
    UserData(UserData&&) noexcept;
    UserData& operator=(const UserData&);
    UserData& operator=(UserData&&) noexcept;
    ~UserData();
};

UserData NewUserData(Engine::LocalTime now);

// Resets damaged parts that would crash the game. Returns their names.
std::vector<std::string> Repair(UserData& data);

}
