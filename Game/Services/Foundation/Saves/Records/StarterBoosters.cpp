#include "Game/Services/Foundation/Saves/Records/StarterBoosters.h"

namespace Game::Services::Saves {

RECORD_MEMBERS(StarterBoosterData, "Game.Common.User.Models.Current.StarterBoosterData", isMagnetCardTutorialShown,
               isHammerCardTutorialShown, magnetCardCount, hammerCardCount)
RECORD_MEMBERS(PendingStarterBoosterSelectionData, "Game.Common.User.Models.Current.PendingStarterBoosterSelectionData",
               isMagnetSelected, isHammerSelected, magnetSelectedSource, hammerSelectedSource)

}
