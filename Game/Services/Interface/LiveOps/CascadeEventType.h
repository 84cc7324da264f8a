#pragma once

#include <cstdint>

namespace Game::Services::LiveOps {

// The events in which every level earns tokens: for finished categories, or for golden cards.
enum class CascadeEventType : int32_t { None, CategoryChallenge, GoldRush };

}
