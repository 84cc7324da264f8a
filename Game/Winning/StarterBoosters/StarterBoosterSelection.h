#pragma once

#include <map>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Boosters/BoosterService.h"
#include "Game/Services/Player/Boosters/StarterBoosterService.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"

namespace Game::Winning {

using Services::Boosters::BoosterSourceType;
using Services::Boosters::BoosterState;
using Services::Boosters::BoosterType;

// The boosters that the player has chosen for the next level. Supports only magnet and hammer.
class StarterBoosterSelection : Engine::ServiceUser {
public:
    // Loads the selection that was saved last.
    explicit StarterBoosterSelection(Engine::Container& services);
    void SavePendingAndSelectedBoosters();

    int32_t LevelNumber() const { return m_userData.LevelNumber(); }
    bool IsBoosterAvailable(BoosterType type) const { return m_boosters.IsBoosterAvailable(type, LevelNumber()); }
    int32_t GetBoosterCount(BoosterType type) const;
    // `Locked` means that the booster is introduced in a later level, or that the player has none and cannot get one
    // now.
    BoosterState GetState(BoosterType type) const;

    // Whether the player owns this booster but has not seen its tutorial. Such a booster is selected automatically and
    // cannot be deselected, so that the next level can show the tutorial.
    bool IsBoosterSelectionLocked(BoosterType type) const;
    bool IsBoosterSelected(BoosterType type) const { return Find(type).isSelected; }
    bool CanSelectMore() const;
    void ToggleSelectedBooster(BoosterType type);
    // Selects the boosters for which IsBoosterSelectionLocked returns true.
    void SelectLockedBoosters();

    // A booster that the player buys or gets for watching an ad is selected at once.
    bool TryPurchaseBooster(BoosterType type);
    bool CanWatchAd() const { return Limit().canWatchNow; }
    // Call this after the player has watched an ad. Gives no booster if the daily limit was reached meanwhile.
    void ReceiveForAd(BoosterType type);

    // Data for analytics about the next level and the player's boosters, as JSON. Empty if there is none.
    std::string BuildContextJson() const;

private:
    struct Choice {
        bool isSelected = false;
        std::optional<std::string> source;  // where the booster came from, if the player got it for this level
    };

    const Choice& Find(BoosterType type) const { return type == BoosterType::Magnet ? m_magnet : m_hammer; }
    Choice& Find(BoosterType type) { return type == BoosterType::Magnet ? m_magnet : m_hammer; }
    // The state of a booster that is not selected.
    BoosterState GetStarterBoosterState(BoosterType type) const;
    void OnBoosterReceived(BoosterType type, std::string source);
    Services::Ads::EffectiveRvLimit Limit() const;

    Services::Saves::UserDataService& m_userData = Get();
    Services::Boosters::StarterBoosterService& m_boosters = Get();
    Choice m_magnet;
    Choice m_hammer;
};

}
