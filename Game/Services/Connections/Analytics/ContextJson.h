#pragma once

#include <string>

#include "Modules/Analytics/EventParams.h"

namespace Game::Services::Analytics {

// Writes the value of the parameter "context", which many events have: a JSON object with `members` in the given order.
std::string WriteContext(const Velmora::Analytics::EventValues& members);

}
