#include "Game/Board/Table/Slot.h"

namespace Game::Board {

RECORD_MEMBERS(Slot, "Slot", light, take, complete, takeOrdered, completeOrdered, lock)

}
