#pragma once

#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Town/MetaConfiguration.h"
#include "Game/Town/MetaService.h"

// Whether the player sees the town: it has to be switched on, to have started well, and the player to be far enough.
namespace Game::Town {

enum class MetaAvailabilityState : int32_t { NotInitialized, FeatureFlagOff, InitializationFailed, Available };
ENUM_NAMES(MetaAvailabilityState, NotInitialized, FeatureFlagOff, InitializationFailed, Available)

class IMetaAvailabilityReadonly {
public:
    virtual ~IMetaAvailabilityReadonly() = default;
    virtual MetaAvailabilityState State() const = 0;
    bool IsAvailable() const { return State() == MetaAvailabilityState::Available; }
};

class IMetaAvailabilityWriter {
public:
    virtual ~IMetaAvailabilityWriter() = default;
    virtual void Set(MetaAvailabilityState state) = 0;
};

class MetaAvailability : public IMetaAvailabilityReadonly, public IMetaAvailabilityWriter {
public:
    MetaAvailabilityState State() const override { return m_state; }
    void Set(MetaAvailabilityState state) override { m_state = state; }

private:
    MetaAvailabilityState m_state = MetaAvailabilityState::NotInitialized;
};

class IMetaUnlockGate {
public:
    virtual ~IMetaUnlockGate() = default;
    virtual int32_t UnlockLevel() const = 0;
    virtual int32_t CurrentLevel() const = 0;
    bool IsUnlocked() const { return CurrentLevel() >= UnlockLevel(); }
};

class MetaUnlockGate : public IMetaUnlockGate {
public:
    MetaUnlockGate(const Services::Saves::UserDataService& userData, IMetaBalanceProvider& balance)
        : m_userData(userData), m_balance(balance) {}
    int32_t UnlockLevel() const override { return m_balance.Get().unlockLevel; }
    int32_t CurrentLevel() const override { return m_userData.Data<Services::Saves::UserProgressData>().currentLevel; }

private:
    const Services::Saves::UserDataService& m_userData;
    IMetaBalanceProvider& m_balance;
};

// The town that is switched on.
class MetaServiceEnable : public IMetaService {
public:
    MetaServiceEnable(MetaService& service, IMetaAvailabilityWriter& availability)
        : m_service(service), m_availability(availability) {}
    void Initialize() override;
    MetaOperationResult PurchaseObject(const std::string& regionId, const std::string& objectId) override {
        return m_service.PurchaseObject(regionId, objectId);
    }
    MetaOperationResult CompleteRegion(const std::string& regionId) override { return m_service.CompleteRegion(regionId); }
    MetaOperationResult ClaimXpReward(const std::string& regionId, int32_t index) override {
        return m_service.ClaimXpReward(regionId, index);
    }
    MetaOperationResult ClaimRegionReward(const std::string& regionId) override {
        return m_service.ClaimRegionReward(regionId);
    }

private:
    MetaService& m_service;
    IMetaAvailabilityWriter& m_availability;
};

// The one that is switched off.
class MetaServiceDisable : public IMetaService {
public:
    explicit MetaServiceDisable(IMetaAvailabilityWriter& availability) : m_availability(availability) {}
    void Initialize() override { m_availability.Set(MetaAvailabilityState::FeatureFlagOff); }
    MetaOperationResult PurchaseObject(const std::string&, const std::string&) override { return NotAvailable(); }
    MetaOperationResult CompleteRegion(const std::string&) override { return NotAvailable(); }
    MetaOperationResult ClaimXpReward(const std::string&, int32_t) override { return NotAvailable(); }
    MetaOperationResult ClaimRegionReward(const std::string&) override { return NotAvailable(); }
    static MetaOperationResult NotAvailable() { return {.status = MetaOperationStatus::NotAvailable}; }

private:
    IMetaAvailabilityWriter& m_availability;
};

// Asks once which of the two it is, and stays with the answer until the next start.
class MetaServiceGate : public IMetaService {
public:
    MetaServiceGate(const Services::Configuration::FeatureFlagService& flags, Services::Configuration::FeatureFlagKey key,
                    IMetaService& enabled, IMetaService& disabled)
        : m_flags(flags), m_key(key), m_enabled(enabled), m_disabled(disabled) {}
    void Initialize() override { Service().Initialize(); }
    MetaOperationResult PurchaseObject(const std::string& regionId, const std::string& objectId) override {
        return Service().PurchaseObject(regionId, objectId);
    }
    MetaOperationResult CompleteRegion(const std::string& regionId) override { return Service().CompleteRegion(regionId); }
    MetaOperationResult ClaimXpReward(const std::string& regionId, int32_t index) override {
        return Service().ClaimXpReward(regionId, index);
    }
    MetaOperationResult ClaimRegionReward(const std::string& regionId) override {
        return Service().ClaimRegionReward(regionId);
    }

private:
    IMetaService& Service() {
        if (!m_isEnabled) m_isEnabled = m_flags.IsEnabled(m_key);
        return *m_isEnabled ? m_enabled : m_disabled;
    }

    const Services::Configuration::FeatureFlagService& m_flags;
    Services::Configuration::FeatureFlagKey m_key;
    IMetaService& m_enabled;
    IMetaService& m_disabled;
    std::optional<bool> m_isEnabled;
};

}
