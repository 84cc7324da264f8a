#pragma once

#include <functional>

#include "Platform/Ads/MaxSdk.h"

namespace Platform {

// A pre-bid network: an ad network that makes its bid before the mediation (MaxSdk) asks the other networks.
class AmazonSdk {
public:
    // The network's numbers of the mediations with which it works. The game uses only one of them.
    enum class Mediation : int32_t { Max = 5 };

    struct BidRequest {
        bool isVideo = false;
        int32_t width = 0;
        int32_t height = 0;
        std::string slotId;
        Mediation mediation = Mediation::Max;
    };
    // Called with the network's bid.
    using OnSuccess = std::function<void(const PreBidAnswer& response)>;
    // Called with an error if the network makes no bid.
    using OnFailedWithError = std::function<void(const PreBidAnswer& error)>;

    virtual ~AmazonSdk() = default;
    virtual void Initialize(const std::string& applicationKey) = 0;
    virtual void LoadAd(const BidRequest& request, OnSuccess onSuccess, OnFailedWithError onFailed) = 0;
};

// Never makes a bid.
class AmazonStandIn : public AmazonSdk {
public:
    void Initialize(const std::string& key) override { applicationKey = key; }
    void LoadAd(const BidRequest&, OnSuccess, OnFailedWithError onFailed) override { onFailed("no bid"); }

    std::string applicationKey;
};

}
