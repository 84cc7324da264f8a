#pragma once

#include <cstdint>

namespace Game::Board {

enum class CascadeEventType : int32_t { None, CategoryChallenge, GoldRush };

// An event in which tokens are earned on the board.
struct ActiveEventContext {
    CascadeEventType activeEventType = CascadeEventType::None;
    bool canClaimEventTokens = false;
    int activeEventTokenPerUnit = 0;  // for a category, or a golden card
};

class ICascadeEventStatus {
public:
    virtual ~ICascadeEventStatus() = default;
    virtual ActiveEventContext GetActiveEventContext() const = 0;
};

}
