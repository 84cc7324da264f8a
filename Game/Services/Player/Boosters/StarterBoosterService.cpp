#include "Game/Services/Player/Boosters/StarterBoosterService.h"

#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Saves/Records/StarterBoosters.h"

#include <algorithm>

namespace Game::Services::Boosters {

using Configuration::StarterBoosterItemConfig;

// The ids of the boosters in the configuration and in the inventory.
static constexpr std::pair<std::string_view, BoosterType> Ids[] = {{"Magnet", BoosterType::Magnet},
                                                                   {"Hammer", BoosterType::Hammer}};

static std::optional<BoosterType> TypeOf(std::string_view id) {
    for (const auto& [name, type] : Ids) {
        if (name == id) return type;
    }
    return std::nullopt;
}

bool StarterBoosterService::IsFeatureOn() const {
    return m_flags.IsEnabled(Configuration::FeatureFlags::StarterBooster) &&
           std::ranges::all_of(m_config.boosters, [](const auto& item) { return TypeOf(item.id).has_value(); });
}

const StarterBoosterItemConfig* StarterBoosterService::FindItem(BoosterType boosterType) const {
    if (!m_config.enable || !IsFeatureOn()) return nullptr;
    for (const auto& [id, type] : Ids) {
        const auto* item = type == boosterType ? m_config.GetBoosterItemConfig(id) : nullptr;
        if (item && item->enabled) return item;
    }
    return nullptr;
}

bool StarterBoosterService::IsAnyBoosterAvailable(int32_t currentLevel) const {
    return IsFeatureOn() && m_config.enable && m_config.minLevel < currentLevel &&
           std::ranges::any_of(m_config.boosters, &StarterBoosterItemConfig::enabled);
}

bool StarterBoosterService::IsBoosterAvailable(BoosterType boosterType, int32_t currentLevel) const {
    const auto* item = FindItem(boosterType);
    return item && m_config.minLevel < currentLevel && item->minLevel < currentLevel;
}

bool StarterBoosterService::IsBoosterAvailable(const Inventory::InventoryElementId& element, int32_t currentLevel) const {
    const auto type = TypeOf(element.key);
    return type && IsBoosterAvailable(*type, currentLevel);
}

int32_t StarterBoosterService::GetBoosterDefaultAmount(BoosterType boosterType) const {
    const auto* item = FindItem(boosterType);
    return item ? item->defaultAmount : 0;
}

int32_t StarterBoosterService::GetBoosterOrder(BoosterType boosterType) const {
    const auto* item = FindItem(boosterType);
    return item ? item->order : 0;
}

int32_t StarterBoosterService::GetBoosterCoinCost(BoosterType boosterType) const {
    const auto* item = FindItem(boosterType);
    return item ? item->coinCost : 0;
}

int32_t StarterBoosterService::GetBoosterUnlockLevel(BoosterType boosterType) const {
    if (!IsFeatureOn()) return 0;
    for (const StarterBoosterItemConfig& item : m_config.boosters) {
        if (TypeOf(item.id) == boosterType) return std::max(m_config.minLevel, item.minLevel) + 1;
    }
    return 0;
}

bool StarterBoosterService::ShouldSpendMoveOnBooster() const { return !IsFeatureOn() || m_config.wastesMoves; }

const Core::MagnetSearchSequence* StarterBoosterService::GetMagnetSearchSequence(int32_t currentLevel) const {
    return IsBoosterAvailable(BoosterType::Magnet, currentLevel) ? &m_config.MagnetCardSearchPriority() : nullptr;
}

std::vector<BoosterType> StarterBoosterService::GetBoostersOrdered() const {
    std::vector<BoosterType> types;
    for (const auto& [id, type] : Ids) {
        if (FindItem(type)) types.push_back(type);
    }
    std::ranges::stable_sort(types, {}, [this](BoosterType type) { return GetBoosterOrder(type); });
    return types;
}

int32_t StarterBoosterService::MaxSelectableBoosters() const { return IsFeatureOn() ? m_config.maxSelectableBoosters : 0; }

bool LevelScopedStarterBoosterService::IsBoosterAvailable(BoosterType boosterType, int32_t) const {
    return (boosterType == BoosterType::Magnet && m_level.isMagnetAvailable) ||
           (boosterType == BoosterType::Hammer && m_level.isHammerAvailable);
}

const Core::MagnetSearchSequence* LevelScopedStarterBoosterService::GetMagnetSearchSequence(int32_t) const {
    return m_level.isMagnetAvailable && m_level.magnetSearchSequence ? &*m_level.magnetSearchSequence : nullptr;
}

std::vector<BoosterType> LevelScopedStarterBoosterService::GetBoostersOrdered() const {
    if (!m_level.boostersOrdered.empty()) return m_level.boostersOrdered;
    std::vector<BoosterType> types;
    if (m_level.isMagnetAvailable) types.push_back(BoosterType::Magnet);
    if (m_level.isHammerAvailable) types.push_back(BoosterType::Hammer);
    return types;
}

void StarterBoosterProvisionService::TryProvisionAll() {
    auto& counts = m_userData.Data<Saves::StarterBoosterData>();
    for (auto& [type, count] : {std::pair<BoosterType, int32_t&>{BoosterType::Magnet, counts.magnetCardCount},
                                std::pair<BoosterType, int32_t&>{BoosterType::Hammer, counts.hammerCardCount}}) {
        const int32_t first = count < 0 ? m_boosters.GetBoosterDefaultAmount(type) : 0;
        if (first <= 0) continue;
        count = first;
        m_userData.SavePlayerData();
    }
}

}
