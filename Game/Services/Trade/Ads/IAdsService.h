#pragma once

#include "Modules/Ads/IAdsService.h"

namespace Game::Services::Ads {

using Velmora::Ads::AdsShowPayload;
using Velmora::Ads::IAdsService;

enum class AdType : int32_t { None = 0, Interstitial = 1, Rewarded = 2 };

// The names are sent to analytics and to the ad networks.
enum class RewardedPlacement : int32_t {
    booster_joker,
    unlock_slot,
    booster_hint,
    in_game,
    booster_undo,
    main,
    win,
    settings,
    add_moves,
    out_of_moves,
    no_moves_left,
    shop,
    winstreak,
    add_life,
    cascadeEvents,
    level_failed,
    paid_restore_stock,
    endless_treasure_stage
};
ENUM_NAMES(RewardedPlacement, booster_joker, unlock_slot, booster_hint, in_game, booster_undo, main, win, settings,
           add_moves, out_of_moves, no_moves_left, shop, winstreak, add_life, cascadeEvents, level_failed,
           paid_restore_stock, endless_treasure_stage)

// The ads service for the game. It follows the rules for when ads may be shown.
class IAdsServiceProvider : public IAdsService {};

class IAdsAvailabilityService {
public:
    virtual ~IAdsAvailabilityService() = default;
    // Returns whether something prevents an interstitial now, and reports the reason to analytics. `isWelcome` is true
    // for the welcome ad (see WelcomeAdTracker).
    virtual bool IsInterHasAnyBlockers(const AdsShowPayload& payload, bool isWelcome) = 0;
};

class IAdsFailureReporter {
public:
    virtual ~IAdsFailureReporter() = default;
    virtual void SendAdsShowFailedEvent(const AdsShowPayload& payload, AdType type, const std::string& reason) = 0;
};

class IAdsDebugService {
public:
    virtual ~IAdsDebugService() = default;
    virtual void SetInterstitialState(bool isActive) = 0;
    // While rewarded ads are off, the player gets the rewards without an ad.
    virtual void SetRewardedState(bool isActive) = 0;
    virtual void SetBannerState(bool isActive) = 0;
};

}
