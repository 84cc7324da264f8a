#pragma once

#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Platform/Device/Device.h"

namespace Game::Services::InternetReachability {

class InternetReachabilityProvider : public IInternetReachabilityProvider {
public:
    explicit InternetReachabilityProvider(const Platform::Device& device) : m_device(device) {}
    bool IsReachable() const override { return m_device.IsOnline(); }

private:
    const Platform::Device& m_device;
};

}
