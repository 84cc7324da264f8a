/*
 * Lists the only saved member of the old town record.
 */
#include "Game/Services/Foundation/Saves/Records/OldTown.h"

namespace Game::Services::Saves {

RECORD_MEMBERS(OldTownData, "Game.Common.User.Models.Current.OldTownData", claimedRoadRewards)

}
