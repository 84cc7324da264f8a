#pragma once

namespace Game::Services::InternetReachability {

// Limits the number of levels that the player can win in a row without a network.
class INoInternetGameChecker {
public:
    virtual ~INoInternetGameChecker() = default;
    virtual bool CanPlayWithoutInternet() const = 0;
};

}
