#pragma once

#include <string>

#include "Engine/Events/Signal.h"
#include "Game/Services/Player/Revive/ReviveOfferType.h"

namespace Game::Services::Revive {

// Moves that the player has paid for with an ad, coins or money, but that no level has received yet.
struct PendingReviveMovesResult {
    bool hasPendingReviveMoves = false;
    int32_t pendingReviveMovesCount = 0;
};

// Offers extra moves to a player who has run out of moves. The offer is shown at the bottom of the out-of-moves window.
class IReviveMovesOfferService {
public:
    virtual ~IReviveMovesOfferService() = default;

    // The player has too few coins. The view that shows the offer must open the shop.
    Engine::Signal<> ShopRequested;
    // The moves are paid for. The level has received them, or they are saved for later. The view that shows the offer
    // must close.
    Engine::Signal<> ContinueGameRequested;

    // Call when opening a window that may show the offer. Decides whether the player can watch an ad for the moves.
    virtual void ReInitializeOfferStatus() = 0;
    virtual bool IsOfferForRewardedAd() const = 0;
    virtual ReviveOfferType CurrentOfferType() const = 0;

    // Whether the offer can be shown now. If it can, reports to analytics that it is shown.
    virtual bool CanShow(int32_t remainingCards, const std::string& placementName) = 0;
    // Depends on the number of cards in the last call of CanShow.
    virtual int32_t CalculateMovesToOffer() const = 0;
    // Call when showing the offer, because the number of times per day is limited.
    virtual void OnOfferShown() = 0;

    // Starts the purchase and returns at once.
    virtual void RequestPurchase(const std::string& placement, int32_t movesToAdd) = 0;

    // Call when a saved level is restored, and add the returned moves to it. Then save the level and call
    // TryResetPendingReviveMoves, so that the moves are not added again.
    virtual PendingReviveMovesResult TryGetPendingReviveMoves() = 0;
    virtual void TryResetPendingReviveMoves() = 0;
};

}
