/*
 * Declares the Amazon pre-bid network, its settings and the state it keeps for each format.
 * Initialize registers it with DependedNetworkProvider, which later calls LoadNetwork to start the
 * SDK and LoadAdsElement to get a bid. The settings and services are held by reference and must
 * outlive the network.
 */
#pragma once

#include <map>

#include "Engine/Frame/Frame.h"
#include "Modules/Ads/DependedNetworks.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Ads/AmazonSdk.h"
#include "Platform/Device/Device.h"

namespace Velmora::Ads::Amazon {

struct AdElementSize {
    int32_t width = 0;
    int32_t height = 0;
};

// The first entry with the matching adElementType is used; a format without an entry gets no bid.
struct AmazonAdElementInfo {
    AdElementType adElementType = AdElementType::Banner;
    std::string androidId;
    std::string iosId;
    bool useCustomAdSize = false;  // if false, the ad has the size of the screen
    // These sizes count if useCustomAdSize is set: the tablet pair where the mediation reports a
    // tablet, the other pair elsewhere.
    int32_t tabletWidth = 0;
    int32_t tabletHeight = 0;
    int32_t width = 0;
    int32_t height = 0;
    RECORD(AmazonAdElementInfo);
};

struct AmazonAdsSettings {
    std::string androidAppKey;
    std::string iosAppKey;
    std::vector<AmazonAdElementInfo> adElementsSettings;
    RECORD(AmazonAdsSettings);
};

// Requests a bid for the first ad of each format.
class AmazonDependedNetwork : public IDependedNetwork {
public:
    AmazonDependedNetwork(const AmazonAdsSettings& settings, Platform::AmazonSdk& amazon, Platform::MaxSdk& mediation,
                          const Platform::Device& device, DependedNetworkProvider& collector, Engine::Frame& frame)
        : m_settings(settings), m_amazon(amazon), m_mediation(mediation), m_device(device), m_collector(collector),
          m_frame(frame) {}

    // The collector keeps a plain pointer, so this object must stay alive as long as ads can be
    // loaded.
    void Initialize() override { m_collector.AddNetwork(*this); }
    void LoadNetwork() override { m_amazon.Initialize(m_settings.androidAppKey); }
    Engine::Task<> LoadAdsElement(AdElementType type, std::string unitId) override;

private:
    // NotInitialized must keep the value 0, which is what a new map entry gets.
    enum class AdElementState : uint8_t { NotInitialized, RequestSending, ResponseReceived };

    AdElementSize SizeOf(const AmazonAdElementInfo& info) const;
    void HandToMediation(AdElementType type, const std::string& unitId, const char* key,
                         const Platform::PreBidAnswer& answer);

    const AmazonAdsSettings& m_settings;
    Platform::AmazonSdk& m_amazon;
    Platform::MaxSdk& m_mediation;
    const Platform::Device& m_device;
    DependedNetworkProvider& m_collector;
    Engine::Frame& m_frame;
    // A shared_ptr, so that a late callback can tell that this object has gone.
    std::shared_ptr<std::map<AdElementType, AdElementState>> m_states =
        std::make_shared<std::map<AdElementType, AdElementState>>();
};

}
