#pragma once

namespace Game::Services::InternetReachability {

// Tells whether the device has a network connection.
class IInternetReachabilityProvider {
public:
    virtual ~IInternetReachabilityProvider() = default;
    virtual bool IsReachable() const = 0;
};

}
