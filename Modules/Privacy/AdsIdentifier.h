#pragma once

#include "Engine/Tasks/Task.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Device/Device.h"
#include "Platform/Privacy/AdvertisingIdClient.h"

namespace Velmora::Privacy {

class IAdsIdentifierProvider {
public:
    virtual ~IAdsIdentifierProvider() = default;
    // Whether the player allows the use of the advertising id. Reads the current setting on each call.
    virtual bool IsEnabled() = 0;
    // Empty if it is unknown.
    virtual std::string AdsId() const = 0;
};

class IAdsIdentifierInitializer {
public:
    virtual ~IAdsIdentifierInitializer() = default;
    virtual Engine::Task<> Initialize(Engine::CancellationToken token = {}) = 0;
};

class AndroidAdsIdentifierProvider : public IAdsIdentifierProvider, public IAdsIdentifierInitializer {
public:
    AndroidAdsIdentifierProvider(Platform::AdvertisingIdClient& client, Logging::ILogger& logger)
        : m_client(client), m_logger(logger) {}

    bool IsEnabled() override {
        Read();
        return m_isEnabled;
    }
    std::string AdsId() const override { return m_adsId; }
    Engine::Task<> Initialize(Engine::CancellationToken) override {
        Read();
        co_return;
    }

private:
    void Read();

    Platform::AdvertisingIdClient& m_client;
    Logging::ILogger& m_logger;
    std::string m_adsId;
    bool m_isEnabled = false;
};

// For platforms without an advertising id.
class AdsIdentifierProvider : public IAdsIdentifierProvider, public IAdsIdentifierInitializer {
public:
    bool IsEnabled() override { return false; }
    std::string AdsId() const override { return {}; }
    Engine::Task<> Initialize(Engine::CancellationToken) override { co_return; }
};

// Don't rename these values: DynamicV4FloorLogic derives texts for the backend from their names.
enum class AuthorizationStatus : int32_t { NOT_DETERMINED, RESTRICTED, DENIED, AUTHORIZED };
ENUM_NAMES(AuthorizationStatus, NOT_DETERMINED, RESTRICTED, DENIED, AUTHORIZED)

class AppTrackingTransparency {
public:
    AppTrackingTransparency(Platform::AdvertisingIdClient& client, const Platform::Device& device, Logging::ILogger& logger)
        : m_client(client), m_device(device), m_logger(logger) {}
    AuthorizationStatus TrackingAuthorizationStatus() const;
    // Only iOS has this id. On Android, use AndroidAdsIdentifierProvider.
    std::string IdentifierForAdvertising() const;

private:
    Platform::AdvertisingIdClient& m_client;
    const Platform::Device& m_device;
    Logging::ILogger& m_logger;
};

class IOSAdsIdentifierProvider : public IAdsIdentifierProvider, public IAdsIdentifierInitializer {
public:
    explicit IOSAdsIdentifierProvider(const AppTrackingTransparency& tracking) : m_tracking(tracking) {}

    bool IsEnabled() override { return m_tracking.TrackingAuthorizationStatus() == AuthorizationStatus::AUTHORIZED; }
    std::string AdsId() const override { return m_adsId; }
    Engine::Task<> Initialize(Engine::CancellationToken) override {
        m_adsId = m_tracking.IdentifierForAdvertising();
        co_return;
    }

private:
    const AppTrackingTransparency& m_tracking;
    std::string m_adsId;
};

}
