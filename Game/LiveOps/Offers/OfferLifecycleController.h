#pragma once

#include "Game/LiveOps/Offers/OfferTimer.h"

namespace Game::LiveOps::inline Offers {

enum class OfferActivationResult : int32_t { NotActive, Continued, NewShow };
ENUM_NAMES(OfferActivationResult, NotActive, Continued, NewShow)

// Why an offer is over, as it stands in the save.
enum class OfferFinishReason : int32_t { None, Purchased, Expired };
ENUM_NAMES(OfferFinishReason, None, Purchased, Expired)

// Says whether an offer runs. It works that out at every call, from the save, the configuration and the server's time, because
// whatever it remembered would be wrong after the next start.
class OfferLifecycleController : protected FeaturePart {
public:
    // `logTag` is by which the log knows the offer, such as "[starter_offer]".
    OfferLifecycleController(Engine::Container& services, OfferTimer& timer, std::string_view logTag)
        : FeaturePart(services), m_timer(timer), m_logTag(logTag) {}
    virtual ~OfferLifecycleController() = default;

    // Whether the player may have it at all.
    virtual bool IsAvailable() const = 0;
    virtual bool HasActiveOfferShow() const = 0;
    // What is due now. Changes nothing.
    virtual OfferActivationResult EvaluateActivation() const = 0;
    // Begins or goes on with what is due, and says what that was.
    virtual OfferActivationResult TryActivate() = 0;

    // What was bought stays so, and is noted at any time; anything else only when the time is known.
    virtual void FinishOfferShow(OfferFinishReason reason);

protected:
    // Where the save says how the last show ended.
    virtual int32_t& FinishReasonType() const = 0;

    bool IsPurchased() const { return FinishReasonType() == static_cast<int32_t>(OfferFinishReason::Purchased); }
    // What most offers ask for: a player who has come so far, and maybe one who has never paid. An offer that runs goes on when
    // they have.
    bool IsAvailable(int32_t startAfterLevel, bool notPaid, bool hasActiveShow) const;

    OfferTimer& m_timer;
    const std::string_view m_logTag;
};

}
