#pragma once

#include <cstdint>

namespace Game::Services::LiveOps {

// Levels give tokens for completed categories (CategoryChallenge) or for golden cards (GoldRush).
enum class CascadeEventType : int32_t { None, CategoryChallenge, GoldRush };

}
