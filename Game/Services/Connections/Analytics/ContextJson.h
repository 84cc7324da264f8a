#pragma once

#include <string>

#include "Modules/Analytics/EventParams.h"

namespace Game::Services::Analytics {

// What many events carry under "context": a JSON object with these members in this order.
std::string WriteContext(const Velmora::Analytics::EventValues& members);

}
