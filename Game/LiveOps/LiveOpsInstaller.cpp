#include "Game/LiveOps/LiveOpsInstaller.h"

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferInstaller.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventsInstaller.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsInstaller.h"
#include "Game/LiveOps/DecoyOffer/DecoyOfferInstaller.h"
#include "Game/LiveOps/Digging/DiggingInstaller.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureInstaller.h"
#include "Game/LiveOps/LavaQuest/LavaQuestInstaller.h"
#include "Game/LiveOps/LiveOpsAnalyticsInstaller.h"
#include "Game/LiveOps/Offers/StartedPurchases.h"
#include "Game/LiveOps/PiggyBank/PiggyBankInstaller.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventInstaller.h"
#include "Game/LiveOps/StarterOffer/StarterOfferInstaller.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceInstaller.h"
#include "Game/LiveOps/WinStreak/WinStreakInstaller.h"

namespace Game::LiveOps {

void InstallLiveOps(Engine::Container& container) {
    // Registered before the offers, because it must be asked first for the contents of products.
    Register<StartedPurchases, Services::Purchases::IPackContentSearcher>(container);
    StarterOffer::InstallStarterOffer(container);
    DecoyOffer::InstallDecoyOffer(container);
    BirthdayOffer::InstallBirthdayOffer(container);
    PiggyBank::InstallPiggyBank(container);
    WinStreak::InstallWinStreak(container);
    CascadeEvents::InstallCascadeEvents(container);
    DailyRewards::InstallDailyRewards(container);
    Digging::InstallDigging(container);
    PuzzleEvent::InstallPuzzleEvent(container);
    EndlessTreasure::InstallEndlessTreasure(container);
    WeekendRace::InstallWeekendRace(container);
    LavaQuest::InstallLavaQuest(container);
    InstallLiveOpsAnalytics(container);
}

}
