#pragma once

#include "Game/Services/Trade/Ads/Policies/RewardedAdsLimitationServices.h"

namespace Game::Services::Ads::inline Policies {

enum class PayerRvLimitPlacement : int32_t { OutOfMoves, NoMoves, NeedMoreLives, Booster, StarterBooster, ReviveMovesOffer };
ENUM_NAMES(PayerRvLimitPlacement, OutOfMoves, NoMoves, NeedMoreLives, Booster, StarterBooster, ReviveMovesOffer)

// Daily limits of rewarded ads for players who have recently bought something. If IsOverrideActive returns false for a
// placement, the usual limit applies instead. ResolveEffectiveRvLimit returns the one that applies.
class IPayerRvLimitPolicyService {
public:
    virtual ~IPayerRvLimitPolicyService() = default;
    virtual bool IsOverrideActive(PayerRvLimitPlacement placement) = 0;
    virtual int32_t LimitPerDay(PayerRvLimitPlacement placement) = 0;
    virtual int32_t RemainingToday(PayerRvLimitPlacement placement) = 0;
    virtual bool CanWatchNow(PayerRvLimitPlacement placement) = 0;
    virtual void CommitOneWatch(PayerRvLimitPlacement placement) = 0;
};

class PayerRvLimitPolicyServiceDisabled : public IPayerRvLimitPolicyService {
public:
    bool IsOverrideActive(PayerRvLimitPlacement) override { return false; }
    int32_t LimitPerDay(PayerRvLimitPlacement) override { return 0; }
    int32_t RemainingToday(PayerRvLimitPlacement) override { return -1; }
    bool CanWatchNow(PayerRvLimitPlacement) override { return false; }
    void CommitOneWatch(PayerRvLimitPlacement) override {}
};

struct EffectiveRvLimit {
    bool canWatchNow = false;
    bool hasVisibleCounter = false;
    int32_t remainingToday = 0;
    int32_t limitPerDay = 0;
};

EffectiveRvLimit ResolveEffectiveRvLimit(RewardedAdsLimitationServices& limits, IPayerRvLimitPolicyService& payerLimits,
                                         RewardedType type, PayerRvLimitPlacement placement);
void CommitEffectiveWatch(RewardedAdsLimitationServices& limits, IPayerRvLimitPolicyService& payerLimits, RewardedType type,
                          PayerRvLimitPlacement placement);

}
