#pragma once

#include <string>

#include "Engine/Composition/ServiceUser.h"

namespace Game::Services::ShopAnalytics {

struct StoreProps {
    std::string section;
    std::string name;
    std::string contentId;
    std::string content;
};

class StorePropertiesProvider : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // `productId` is the full id or the short one.
    StoreProps Describe(const std::string& productId) const;

private:
    std::string ContentOf(std::string_view productId) const;
};

class StorePriceProvider : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // In US dollars. 0 if the price is unknown.
    double GetUsdPrice(const std::string& productId, const std::string& paymentProcessor) const;
};

}
