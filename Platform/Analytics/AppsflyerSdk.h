#pragma once

#include <string>
#include <vector>

namespace Platform {

// Finds out which advertisement has brought a player.
class AppsflyerSdk {
public:
    virtual ~AppsflyerSdk() = default;
    virtual void SetCustomerUserId(const std::string& userId) = 0;
};

class AppsflyerStandIn : public AppsflyerSdk {
public:
    void SetCustomerUserId(const std::string& userId) override { customerUserIds.push_back(userId); }

    std::vector<std::string> customerUserIds;  // the last one is the one in force
};

}
