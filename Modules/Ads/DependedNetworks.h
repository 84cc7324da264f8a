#pragma once

#include <string>

#include "Engine/Tasks/Task.h"
#include "Modules/Ads/AdElementType.h"

namespace Velmora::Ads {

// A pre-bid network: it makes a bid before the mediation asks the other networks.
class IDependedNetwork {
public:
    virtual ~IDependedNetwork() = default;
    // Registers the network with DependedNetworkProvider. Must be called before the ads are started.
    virtual void Initialize() = 0;
    virtual void LoadNetwork() = 0;
    // The mediation loads the ad when this task has ended, with or without a bid.
    virtual Engine::Task<> LoadAdsElement(AdElementType type, std::string unitId) = 0;
};

class DependedNetworkProvider {
public:
    void AddNetwork(IDependedNetwork& network) { m_network = &network; }

    void InitializeNetworks() {
        if (m_network) m_network->LoadNetwork();
    }
    Engine::Task<> LoadAdsElements(AdElementType type, std::string unitId) {
        if (m_network) co_await m_network->LoadAdsElement(type, std::move(unitId));
    }

private:
    IDependedNetwork* m_network = nullptr;
};

}
