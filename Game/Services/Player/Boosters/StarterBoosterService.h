#pragma once

#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Player/Inventory/InventoryService.h"

namespace Game::Services::Configuration {
struct StarterBoosterConfig;
struct StarterBoosterItemConfig;
}

namespace Game::Services::Boosters {

using Core::BoosterType;

// Tells which boosters the player can take into a level, and their prices. Levels are counted from 1. No booster is
// available if the feature is off, or if the configuration contains an unknown booster.
class StarterBoosterService : public Core::IStarterBoosterService {
public:
    StarterBoosterService(const Configuration::StarterBoosterConfig& config, const Configuration::FeatureFlagService& flags)
        : m_config(config), m_flags(flags) {}

    bool IsAnyBoosterAvailable(int32_t currentLevel) const override;
    bool IsBoosterAvailable(BoosterType boosterType, int32_t currentLevel) const override;
    bool IsBoosterAvailable(const Inventory::InventoryElementId& element, int32_t currentLevel) const;
    int32_t GetBoosterDefaultAmount(BoosterType boosterType) const;
    int32_t GetBoosterOrder(BoosterType boosterType) const;
    // Returns 0 if the feature is off or the booster is not configured.
    int32_t GetBoosterUnlockLevel(BoosterType boosterType) const;
    bool ShouldSpendMoveOnBooster() const override;
    int32_t GetBoosterCoinCost(BoosterType boosterType) const;
    const Core::MagnetSearchSequence* GetMagnetSearchSequence(int32_t currentLevel) const override;
    std::vector<BoosterType> GetBoostersOrdered() const;
    int32_t MaxSelectableBoosters() const;

private:
    bool IsFeatureOn() const;
    // Null if the feature or the booster is off.
    const Configuration::StarterBoosterItemConfig* FindItem(BoosterType boosterType) const;

    const Configuration::StarterBoosterConfig& m_config;
    const Configuration::FeatureFlagService& m_flags;
};

// The booster settings of one level. They do not change while the level is played.
class LevelScopedStarterBoosterService : public Core::IStarterBoosterService {
public:
    explicit LevelScopedStarterBoosterService(Core::StarterBoosterLevelRuntimeData level) : m_level(std::move(level)) {}

    bool IsAnyBoosterAvailable(int32_t) const override { return m_level.isMagnetAvailable || m_level.isHammerAvailable; }
    bool IsBoosterAvailable(BoosterType boosterType, int32_t currentLevel) const override;
    bool ShouldSpendMoveOnBooster() const override { return m_level.shouldSpendMove; }
    const Core::MagnetSearchSequence* GetMagnetSearchSequence(int32_t currentLevel) const override;
    std::vector<BoosterType> GetBoostersOrdered() const;
    int32_t MaxSelectableBoosters() const { return 2; }

private:
    Core::StarterBoosterLevelRuntimeData m_level;
};

// Gives the player the initial magnets and hammers. Each type is given only once, in the first call after it has been
// enabled.
class StarterBoosterProvisionService {
public:
    StarterBoosterProvisionService(const StarterBoosterService& boosters, Saves::UserDataService& userData)
        : m_boosters(boosters), m_userData(userData) {}

    void TryProvisionAll();

private:
    const StarterBoosterService& m_boosters;
    Saves::UserDataService& m_userData;
};

}
