#pragma once

namespace Game::Services::InternetReachability {

// Counts the levels that are played without a network, of which there may only be so many in a row.
class INoInternetGameChecker {
public:
    virtual ~INoInternetGameChecker() = default;
    virtual bool CanPlayWithoutInternet() const = 0;
};

}
