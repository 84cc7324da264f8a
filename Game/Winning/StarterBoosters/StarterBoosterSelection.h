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

// Which boosters the player takes into the next level, and how he gets those that he has not. Only magnet and hammer are.
class StarterBoosterSelection : Engine::ServiceUser {
public:
    // As it was chosen before.
    explicit StarterBoosterSelection(Engine::Container& services);
    // The next level begins with these.
    void SavePendingAndSelectedBoosters();

    int32_t LevelNumber() const { return m_userData.LevelNumber(); }
    bool IsBoosterAvailable(BoosterType type) const { return m_boosters.IsBoosterAvailable(type, LevelNumber()); }
    int32_t GetBoosterCount(BoosterType type) const;
    // What the button says: also `Selected`, and `Locked` for one that comes later.
    BoosterState GetState(BoosterType type) const;

    // The first ones have to be tried.
    bool IsBoosterSelectionLocked(BoosterType type) const;
    bool IsBoosterSelected(BoosterType type) const { return Find(type).isSelected; }
    bool CanSelectMore() const;
    // Nothing changes if that is not allowed.
    void ToggleSelectedBooster(BoosterType type);
    // Those that have to be tried are chosen.
    void SelectLockedBoosters();

    // False, and nothing taken, if there are too few coins.
    bool TryPurchaseBooster(BoosterType type);
    bool CanWatchAd() const { return Limit().canWatchNow; }
    // An advertisement was watched. Nothing comes of it if today's limit was reached meanwhile.
    void ReceiveForAd(BoosterType type);

    // What analytics is told of the level and of what the player has: JSON, or nothing.
    std::string BuildContextJson() const;

private:
    struct Choice {
        bool isSelected = false;
        std::optional<std::string> source;  // if it was got for this level
    };

    const Choice& Find(BoosterType type) const { return type == BoosterType::Magnet ? m_magnet : m_hammer; }
    Choice& Find(BoosterType type) { return type == BoosterType::Magnet ? m_magnet : m_hammer; }
    // What is offered for one that the player has or has not.
    BoosterState GetStarterBoosterState(BoosterType type) const;
    void OnBoosterReceived(BoosterType type, std::string source);
    Services::Ads::EffectiveRvLimit Limit() const;

    Services::Saves::UserDataService& m_userData = Get();
    Services::Boosters::StarterBoosterService& m_boosters = Get();
    Choice m_magnet;
    Choice m_hammer;
};

}
