#pragma once

#include <string>

#include "Modules/Analytics/EventParams.h"

namespace Game::Services::Analytics {

// Writes the parameter "context" that many events have: a JSON object with these members in this order.
std::string WriteContext(const Velmora::Analytics::EventValues& members);

}
