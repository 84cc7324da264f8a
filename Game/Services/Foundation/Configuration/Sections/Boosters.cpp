#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"

#include <algorithm>

namespace Game::Services::Configuration {

RECORD_MEMBERS(MagnetCardSearchPriorityConfig, "Game.Services.Configuration.MagnetCardSearchPriorityConfig", type, priority)
RECORD_MEMBERS(StarterBoosterItemConfig, "Game.Services.Configuration.StarterBoosterItemConfig", id, enabled, minLevel,
               order, defaultAmount, coinCost, magnetCardSearchPriority)
RECORD_MEMBERS_BUT((m_magnetCardSearchPriority), StarterBoosterConfig, "Game.Services.Configuration.StarterBoosterConfig",
                   enable, minLevel, wastesMoves, rewardStartBoosterLimitEnable, rewardStartBoosterLimitAmount, boosters,
                   maxSelectableBoosters)
RECORD_MEMBERS(RevivesMovesOfferConfig, "Game.Services.Configuration.RevivesMovesOfferConfig", enable, minLevel,
               notPaidReviveOfferTypeRv, paidReviveOfferTypeRv, overrideStorePurchase, reviveOfferTypeCoins,
               reviveOfferAmountCoins, reviveOfferCoinsCost, reviveOfferMovesCoefficient, reviveOfferMinMoves,
               reviveOfferLimitMoves, reviveOfferCooldown, reviveOfferDayLimitShow, inApStoreKey)
RECORD_MEMBERS(BoxContentConfig, "Game.Services.Configuration.BoxContentConfig", id, priority)
RECORD_MEMBERS(ReviveBottomBoxConfig, "Game.Services.Configuration.ReviveBottomBoxConfig", boxContent)

const StarterBoosterItemConfig* StarterBoosterConfig::GetBoosterItemConfig(std::string_view id) const {
    if (id.empty()) return nullptr;
    const auto found = std::ranges::find(boosters, id, &StarterBoosterItemConfig::id);
    return found == boosters.end() ? nullptr : &*found;
}

const std::vector<std::string>& StarterBoosterConfig::MagnetCardSearchPriority() const {
    const StarterBoosterItemConfig* magnet = GetBoosterItemConfig("Magnet");
    if (m_magnetCardSearchPriority.empty() && magnet) {
        auto places = magnet->magnetCardSearchPriority;
        std::ranges::stable_sort(places, {}, &MagnetCardSearchPriorityConfig::priority);
        for (const auto& place : places) {
            if (!place.type.empty()) m_magnetCardSearchPriority.push_back(place.type);
        }
    }
    return m_magnetCardSearchPriority;
}

}
