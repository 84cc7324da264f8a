/*
 * Offers one interface for the floor type of each ad format, with one implementation that chooses
 * from settings and config and one that always answers NoFloor. Initialize fixes the choice, the
 * getters and TypeOf read it, and SetExtraParams acts on it, so Initialize comes first.
 */
#pragma once

#include "Modules/Ads/AdsFloorLogicConfig.h"
#include "Modules/Ads/Floor/ApplovinFloorSettings.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Ads/MaxSdk.h"
#include "Platform/Device/Device.h"

namespace Velmora::Ads::Floor {

class IApplovinFloorService {
public:
    virtual ~IApplovinFloorService() = default;
    virtual FloorType InterstitialFloorType() const = 0;
    virtual FloorType RewardedFloorType() const = 0;
    virtual void Initialize(const AdsFloorLogicConfig& config) = 0;
    // Turns off the mediation's automatic retries for all ad units that the chosen FloorTypes use. The game repeats
    // failed loads itself.
    virtual void SetExtraParams() = 0;

    // Any type but Rewarded gets the interstitial answer, so a Banner passed here returns
    // InterstitialFloorType().
    FloorType TypeOf(AdElementType type) const {
        return type == AdElementType::Rewarded ? RewardedFloorType() : InterstitialFloorType();
    }
};

class ApplovinFloorService : public IApplovinFloorService {
public:
    ApplovinFloorService(const ApplovinFloorSettings& settings, Platform::MaxSdk& mediation, const Platform::Device& device,
                         Logging::ILogger& logger)
        : m_settings(settings), m_mediation(mediation), m_device(device), m_logger(logger) {}

    FloorType InterstitialFloorType() const override { return m_interstitialFloorType; }
    FloorType RewardedFloorType() const override { return m_rewardedFloorType; }
    void Initialize(const AdsFloorLogicConfig& config) override;
    void SetExtraParams() override;

private:
    // Returns `wanted`, or NoFloor after logging an error if Levels or Control has no entry for
    // this platform.
    FloorType Choose(AdElementType type, FloorType wanted) const;

    // The four references are not owned and must outlive this service.
    const ApplovinFloorSettings& m_settings;
    Platform::MaxSdk& m_mediation;
    const Platform::Device& m_device;
    Logging::ILogger& m_logger;
    // Both types stay NoFloor until Initialize, and a second Initialize overwrites them.
    FloorType m_interstitialFloorType = FloorType::NoFloor;
    FloorType m_rewardedFloorType = FloorType::NoFloor;
};

class NullFloorService : public IApplovinFloorService {
public:
    FloorType InterstitialFloorType() const override { return FloorType::NoFloor; }
    FloorType RewardedFloorType() const override { return FloorType::NoFloor; }
    void Initialize(const AdsFloorLogicConfig&) override {}
    void SetExtraParams() override {}
};

}
