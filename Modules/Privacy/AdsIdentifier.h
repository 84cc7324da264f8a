#pragma once

#include "Engine/Tasks/Task.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Privacy/AdvertisingIdClient.h"

// By which advertisers know the player's device, and whether they may.
namespace Velmora::Privacy {

class IAdsIdentifierProvider {
public:
    virtual ~IAdsIdentifierProvider() = default;
    // Whether the player allows it, now.
    virtual bool IsEnabled() = 0;
    // Empty if none is known.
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

// Where there are no advertisers.
class AdsIdentifierProvider : public IAdsIdentifierProvider, public IAdsIdentifierInitializer {
public:
    bool IsEnabled() override { return false; }
    std::string AdsId() const override { return {}; }
    Engine::Task<> Initialize(Engine::CancellationToken) override { co_return; }
};

// The numbers are what the backend is told.
enum class AuthorizationStatus : int32_t { NOT_DETERMINED, RESTRICTED, DENIED, AUTHORIZED };
ENUM_NAMES(AuthorizationStatus, NOT_DETERMINED, RESTRICTED, DENIED, AUTHORIZED)

// Whether the player may be followed across applications.
class AppTrackingTransparency {
public:
    AppTrackingTransparency(Platform::AdvertisingIdClient& client, Logging::ILogger& logger)
        : m_client(client), m_logger(logger) {}
    AuthorizationStatus TrackingAuthorizationStatus() const;
    // Empty if there is none.
    std::string IdentifierForAdvertising() const;

private:
    Platform::AdvertisingIdClient& m_client;
    Logging::ILogger& m_logger;
};

// There the player is asked once, and the id holds from then on.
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
