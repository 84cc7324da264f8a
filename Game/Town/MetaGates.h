#pragma once

#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Town/MetaConfiguration.h"
#include "Game/Town/MetaService.h"

namespace Game::Town {

enum class MetaAvailabilityState : int32_t { NotInitialized, FeatureFlagOff, InitializationFailed, Available };
ENUM_NAMES(MetaAvailabilityState, NotInitialized, FeatureFlagOff, InitializationFailed, Available)

class MetaAvailability {
public:
    MetaAvailabilityState State() const { return m_state; }
    bool IsAvailable() const { return m_state == MetaAvailabilityState::Available; }
    void Set(MetaAvailabilityState state) { m_state = state; }

private:
    MetaAvailabilityState m_state = MetaAvailabilityState::NotInitialized;
};

// Levels are counted from 0 here. The player sees them counted from 1.
class MetaUnlockGate {
public:
    MetaUnlockGate(const Services::Saves::UserDataService& userData, MetaConfigStore& regions)
        : m_userData(userData), m_regions(regions) {}
    int32_t UnlockLevel() const { return m_regions.Balance().unlockLevel; }
    int32_t CurrentLevel() const { return m_userData.Data<Services::Saves::UserProgressData>().currentLevel; }
    bool IsUnlocked() const { return CurrentLevel() >= UnlockLevel(); }

private:
    const Services::Saves::UserDataService& m_userData;
    MetaConfigStore& m_regions;
};

// Used instead of MetaService if the feature flag is off when the game starts.
class MetaServiceDisable : public IMetaService {
public:
    explicit MetaServiceDisable(MetaAvailability& availability) : m_availability(availability) {}
    void Initialize() override { m_availability.Set(MetaAvailabilityState::FeatureFlagOff); }
    MetaOperationResult PurchaseObject(const std::string&, const std::string&) override { return NotAvailable(); }
    MetaOperationResult CompleteRegion(const std::string&) override { return NotAvailable(); }
    MetaOperationResult ClaimXpReward(const std::string&, int32_t) override { return NotAvailable(); }
    MetaOperationResult ClaimRegionReward(const std::string&) override { return NotAvailable(); }
    MetaOperationResult ExchangeStars() override { return NotAvailable(); }

private:
    static MetaOperationResult NotAvailable() { return {.status = MetaOperationStatus::NotAvailable}; }

    MetaAvailability& m_availability;
};

}
