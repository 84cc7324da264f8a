#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Records/Record.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Analytics/AppsflyerSdk.h"
#include "Platform/Device/Device.h"

namespace Velmora::Attribution {

struct PlatformSettings {
    std::string platform;
    std::string applicationKey;  // the developer's secret key
    std::string applicationID;
    RECORD(PlatformSettings);
};

struct AppsflyerModuleSettings {
    std::vector<PlatformSettings> platformSettings;
    bool isDebugging = false;
    bool isEnableDeeplink = false;
    RECORD(AppsflyerModuleSettings);

    const PlatformSettings* Of(std::string_view platform) const;
};

enum class DeeplinkType : int32_t {
    Deferred,  // the player had to install the game first
    Direct,
};

struct DeeplinkInfo {
    Platform::TextMap deepLinkParams;
};

// Starts the attribution SDK, which finds out which advertisement has brought the player to the game.
class AppsflyerService : Platform::AppsflyerCallbacks {
public:
    AppsflyerService(Platform::AppsflyerSdk& sdk, const AppsflyerModuleSettings& settings, const Platform::Device& device,
                     Logging::ILogger& logger)
        : m_sdk(sdk), m_settings(settings), m_device(device), m_logger(logger) {}

    void Init();

    // The argument is a text in the SDK's own format.
    Engine::Signal<const std::string&> ConversionDataReceivedSuccess;
    Engine::Signal<const std::string&> ConversionDataFailed;
    Engine::Signal<const std::string&> AppOpenedAttribution;
    Engine::Signal<const std::string&> AppOpenedAttributionFailure;

    // Fires when a deep link has opened the game. GetActual returns its parameters.
    Engine::Signal<DeeplinkType> DeeplinkUpdated;
    const DeeplinkInfo& GetActual() const { return m_deeplink; }

private:
    void onConversionDataSuccess(const std::string& data) override { ConversionDataReceivedSuccess.Fire(data); }
    void onConversionDataFail(const std::string& error) override { ConversionDataFailed.Fire(error); }
    void onAppOpenAttribution(const std::string& data) override { AppOpenedAttribution.Fire(data); }
    void onAppOpenAttributionFailure(const std::string& error) override { AppOpenedAttributionFailure.Fire(error); }
    void onDeepLink(const Platform::DeepLink& link) override;

    Platform::AppsflyerSdk& m_sdk;
    const AppsflyerModuleSettings& m_settings;
    const Platform::Device& m_device;
    Logging::ILogger& m_logger;
    DeeplinkInfo m_deeplink;
};

}
