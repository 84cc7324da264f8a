#include "Game/Winning/StarterBoosters/StarterBoosterSelection.h"

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Game/Services/Foundation/Saves/Records/StarterBoosters.h"
#include "Game/Services/Interface/Ui/SmallViews.h"
#include "Game/Services/Player/Economy/CurrencyAvailabilityProvider.h"
#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Services/Player/Inventory/InventoryService.h"

namespace Game::Winning {

using namespace Services;
using Ads::PayerRvLimitPlacement;
using Ads::RewardedType;
using Inventory::InventoryService;

static constexpr const char* BriefingPurchaseSource = "briefing_purchase";
static constexpr const char* BriefingAdRewardedSource = "briefing_ad_rewarded";

static const Inventory::InventoryElementId& ElementOf(BoosterType type) {
    return type == BoosterType::Magnet ? Inventory::InventoryElements::Magnet : Inventory::InventoryElements::Hammer;
}

StarterBoosterSelection::StarterBoosterSelection(Engine::Container& services) : ServiceUser(services) {
    const auto& pending = m_userData.Data<Services::Saves::PendingStarterBoosterSelectionData>();
    const auto load = [](bool isSelected, const std::optional<std::string>& source) {
        return Choice{isSelected, isSelected && source && !source->empty() ? source : std::nullopt};
    };
    m_magnet = load(pending.isMagnetSelected, pending.magnetSelectedSource);
    m_hammer = load(pending.isHammerSelected, pending.hammerSelectedSource);
}

void StarterBoosterSelection::SavePendingAndSelectedBoosters() {
    m_userData.Data<Services::Saves::PendingStarterBoosterSelectionData>() = {.isMagnetSelected = m_magnet.isSelected,
                                                                              .isHammerSelected = m_hammer.isSelected,
                                                                              .magnetSelectedSource = m_magnet.source,
                                                                              .hammerSelectedSource = m_hammer.source};
    m_userData.SavePlayerData();
}

int32_t StarterBoosterSelection::GetBoosterCount(BoosterType type) const {
    return Get<InventoryService>().Get(ElementOf(type)).count;
}

BoosterState StarterBoosterSelection::GetState(BoosterType type) const {
    if (!IsBoosterAvailable(type)) return BoosterState::Locked;
    if (GetBoosterCount(type) > 0 && IsBoosterSelected(type)) return BoosterState::Selected;
    return GetStarterBoosterState(type);
}

BoosterState StarterBoosterSelection::GetStarterBoosterState(BoosterType type) const {
    if (GetBoosterCount(type) > 0) return BoosterState::Available;
    const bool hasPaid = m_userData.Data<Services::Saves::ShopData>().purchasedMade &&
                         !Get<Ads::IPayerRvLimitPolicyService>().IsOverrideActive(PayerRvLimitPlacement::StarterBooster);
    const bool canWatch = !hasPaid && CanWatchAd();
    if (!Get<Economy::CurrencyAvailabilityProvider>().IsAvailable()) {
        return canWatch ? BoosterState::Rewarded : BoosterState::Locked;
    }
    const int32_t cost = m_boosters.GetBoosterCoinCost(type);
    const bool canPay = cost < 1 || m_userData.Data<Services::Saves::UserProgressData>().coinsCount >= cost;
    return canPay || !canWatch ? BoosterState::Coins : BoosterState::Rewarded;
}

bool StarterBoosterSelection::IsBoosterSelectionLocked(BoosterType type) const {
    const auto& saved = m_userData.Data<Services::Saves::StarterBoosterData>();
    const bool isMagnet = type == BoosterType::Magnet;
    const bool wasTried = isMagnet ? saved.isMagnetCardTutorialShown : saved.isHammerCardTutorialShown;
    return !wasTried && IsBoosterAvailable(type) && (isMagnet ? saved.magnetCardCount : saved.hammerCardCount) > 0;
}

bool StarterBoosterSelection::CanSelectMore() const {
    const int32_t most = m_boosters.MaxSelectableBoosters();
    return most < 1 || m_magnet.isSelected + m_hammer.isSelected < most;
}

void StarterBoosterSelection::ToggleSelectedBooster(BoosterType type) {
    Choice& choice = Find(type);
    if (choice.isSelected ? IsBoosterSelectionLocked(type) : !CanSelectMore()) return;
    choice.isSelected = !choice.isSelected;
    if (!choice.isSelected) choice.source.reset();
}

void StarterBoosterSelection::SelectLockedBoosters() {
    for (const auto type : {BoosterType::Magnet, BoosterType::Hammer}) {
        if (GetBoosterCount(type) > 0 && IsBoosterSelectionLocked(type)) Find(type).isSelected = true;
    }
}

bool StarterBoosterSelection::TryPurchaseBooster(BoosterType type) {
    const char* reason = type == BoosterType::Magnet ? "magnet_card" : "hammer_card";
    if (!Get<Rewards::IRewardService>().TrySpend({Rewards::RewardType::Coins, m_boosters.GetBoosterCoinCost(type)},
                                                 {.reason = reason, .placement = "main"})) {
        return false;
    }
    OnBoosterReceived(type, BriefingPurchaseSource);
    return true;
}

void StarterBoosterSelection::ReceiveForAd(BoosterType type) {
    if (!CanWatchAd()) return;
    CommitEffectiveWatch(Get<Ads::RewardedAdsLimitationServices>(), Get<Ads::IPayerRvLimitPolicyService>(),
                         RewardedType::StarterBooster, PayerRvLimitPlacement::StarterBooster);
    OnBoosterReceived(type, BriefingAdRewardedSource);
}

// Selects the booster even if CanSelectMore returns false.
void StarterBoosterSelection::OnBoosterReceived(BoosterType type, std::string source) {
    Find(type) = {true, source};
    Get<InventoryService>()
        .Add(ElementOf(type), 1)
        .TrackEvent({.source = source,
                     .placement = "main",
                     .levelId = std::to_string(m_userData.Data<Services::Saves::UserProgressData>().currentLevel)});
}

Ads::EffectiveRvLimit StarterBoosterSelection::Limit() const {
    return ResolveEffectiveRvLimit(Get<Ads::RewardedAdsLimitationServices>(), Get<Ads::IPayerRvLimitPolicyService>(),
                                   RewardedType::StarterBooster, PayerRvLimitPlacement::StarterBooster);
}

std::string StarterBoosterSelection::BuildContextJson() const {
    std::string json;
    const auto add = [&json](const char* name, const std::string& value) {
        json += (json.empty() ? "{\"" : ",\"") + std::string(name) + "\":" + value;
    };
    const auto multiplied =
        Get<Economy::LevelRewardMultiplierProvider>().GetRewardMultiplierResult(Economy::MultipliedLevel::Next);
    const auto& saved = m_userData.Data<Services::Saves::StarterBoosterData>();
    if (multiplied.hasMultiplier) add("level_reward_multiplier", '"' + Ui::WithOneDigit(multiplied.multiplier) + '"');
    if (IsBoosterAvailable(BoosterType::Hammer)) add("hammer_card_balance", std::to_string(saved.hammerCardCount));
    if (IsBoosterAvailable(BoosterType::Magnet)) add("magnet_card_balance", std::to_string(saved.magnetCardCount));
    return json.empty() ? json : json + "}";
}

}
