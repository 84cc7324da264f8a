#pragma once

#include <string>

#include "Engine/Events/Signal.h"
#include "Game/Services/Player/Revive/ReviveOfferType.h"

namespace Game::Services::Revive {

// Moves that were bought and have not reached a level yet.
struct PendingReviveMovesResult {
    bool hasPendingReviveMoves = false;
    int32_t pendingReviveMovesCount = 0;
};

// Offers more moves to somebody who has run out of them. It stands at the foot of the window that says so.
class IReviveMovesOfferService {
public:
    virtual ~IReviveMovesOfferService() = default;

    // The player has too few coins: whoever shows the offer opens the shop.
    Engine::Signal<> ShopRequested;
    // The level has got its moves: whoever shows the offer makes way.
    Engine::Signal<> ContinueGameRequested;

    // To be called by each window that may show the offer, when it opens: decides whether an advertisement pays for the moves.
    virtual void ReInitializeOfferStatus() = 0;
    // The decision of the last call: the player watches an advertisement for the moves.
    virtual bool IsOfferForRewardedAd() const = 0;
    virtual ReviveOfferType CurrentOfferType() const = 0;

    // If so, the offer counts as seen.
    virtual bool CanShow(int32_t remainingCards, const std::string& placementName) = 0;
    // For as many cards as were left then.
    virtual int32_t CalculateMovesToOffer() const = 0;
    // There are only so many a day.
    virtual void OnOfferShown() = 0;

    // What is paid goes on by itself. The two signals above tell how it ends.
    virtual void RequestPurchase(const std::string& placement, int32_t movesToAdd) = 0;

    // For a level that goes on where it was left: it gets moves that were bought meanwhile. They are forgotten by the second
    // call, once the level is saved with them.
    virtual PendingReviveMovesResult TryGetPendingReviveMoves() = 0;
    virtual void TryResetPendingReviveMoves() = 0;
};

}
