#pragma once

#include <string>
#include <vector>

namespace Platform {

// Finds out which advertisement has brought a player.
class AppsflyerSdk {
public:
    virtual ~AppsflyerSdk() = default;
    // By which it knows this installation. Empty until it has found out, which may take a minute.
    virtual std::string GetAppsFlyerId() const = 0;
    virtual void SetCustomerUserId(const std::string& userId) = 0;
};

class AppsflyerStandIn : public AppsflyerSdk {
public:
    std::string GetAppsFlyerId() const override { return appsFlyerId; }
    void SetCustomerUserId(const std::string& userId) override { customerUserIds.push_back(userId); }

    std::string appsFlyerId = "stand-in";
    std::vector<std::string> customerUserIds;  // the last one is the one in force
};

}
