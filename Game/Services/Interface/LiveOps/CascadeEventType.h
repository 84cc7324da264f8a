#pragma once

#include <cstdint>

namespace Game::Services::LiveOps {

// The cascade events. Each level earns tokens: for completed categories (CategoryChallenge) or for golden cards
// (GoldRush).
enum class CascadeEventType : int32_t { None, CategoryChallenge, GoldRush };

}
