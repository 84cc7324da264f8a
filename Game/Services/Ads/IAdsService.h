#pragma once

#include <string>

#include "Engine/Records/Record.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Ads {

enum class AdType : int32_t { None = 0, Interstitial = 1, Rewarded = 2 };

// Where an advertisement is asked for. Its name is what others are told.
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

// What is told of an advertisement that is shown.
struct AdsShowPayload {
    std::string placement;
    std::string levelId;  // counted from 0
    std::string levelType;
    int32_t levelOrder = 0;  // counted from 1
    std::string adPlacementType;
};

class IAdsService {
public:
    virtual ~IAdsService() = default;
    virtual bool RewardedReady() const = 0;
    virtual bool InterReady() const = 0;
    // One is there, and nobody has a reason against it.
    virtual bool BannerReady() const = 0;
    virtual void ShowBanner() = 0;
    virtual void HideBanner() = 0;
    // True if the reward was earned.
    virtual Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) = 0;
    // True if one was shown. The rules of the game may well forbid it.
    virtual Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) = 0;
};

// How the game reaches advertisements: with its rules for when they may be shown.
class IAdsServiceProvider : public IAdsService {};

class IAdsFailureReporter {
public:
    virtual ~IAdsFailureReporter() = default;
    virtual void SendAdsShowFailedEvent(const AdsShowPayload& payload, AdType type, const std::string& reason) = 0;
};

}
