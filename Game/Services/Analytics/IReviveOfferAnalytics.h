#pragma once

#include "Game/Services/Revive/ReviveOfferType.h"

namespace Game::Services::Analytics {

struct ReviveOfferAnalyticPayload {
    std::string placementName;
    Revive::ReviveOfferType offerType = Revive::ReviveOfferType::RewardedVideoMoves;
    int32_t cardsLeftCount = 0;
    int32_t movesAmount = 0;
    int32_t coinsOfferAmount = 0;
    std::string contentId;
    int32_t offerIteration = 0;
    std::string userSegment;  // "payer", "non_payer" or "non_payer_14d"
};

// Tells of the moves that are offered to somebody who has run out of them.
class IReviveOfferAnalytics {
public:
    virtual ~IReviveOfferAnalytics() = default;
    virtual void SendPopupShowEvent(const ReviveOfferAnalyticPayload& offer) = 0;
    virtual void SendPopupClickEvent(const ReviveOfferAnalyticPayload& offer) = 0;
};

class NoReviveOfferAnalytics : public IReviveOfferAnalytics {
public:
    void SendPopupShowEvent(const ReviveOfferAnalyticPayload&) override {}
    void SendPopupClickEvent(const ReviveOfferAnalyticPayload&) override {}
};

}
