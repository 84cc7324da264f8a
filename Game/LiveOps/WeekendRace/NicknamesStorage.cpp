#include "Game/LiveOps/WeekendRace/NicknamesStorage.h"

namespace Game::LiveOps::WeekendRace {

RECORD_MEMBERS(NicknamesStorage, "NicknamesStorage", nicknames)

}
