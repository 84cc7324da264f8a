#pragma once

#include "Game/Services/LiveOps/CascadeEventType.h"

namespace Game::Board {

using Services::LiveOps::CascadeEventType;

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
