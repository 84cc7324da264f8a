#pragma once

namespace Game::Services::InternetReachability {

// Whether the device has a network at all. Nobody is asked for it, so the answer is there at once.
class IInternetReachabilityProvider {
public:
    virtual ~IInternetReachabilityProvider() = default;
    virtual bool IsReachable() const = 0;
};

}
