#pragma once

#include <string>

#include "Engine/Composition/ServiceUser.h"

namespace Game::Services::ShopAnalytics {

// What sort of product something is, and what is in it.
struct StoreProps {
    std::string section;
    std::string name;
    std::string contentId;
    std::string content;
};

class StorePropertiesProvider : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // By the whole id of a product or the short one.
    StoreProps Describe(const std::string& productId) const;

private:
    std::string ContentOf(std::string_view productId) const;
};

class StorePriceProvider : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // In dollars; 0 if it is not known.
    double GetUsdPrice(const std::string& productId, const std::string& paymentProcessor) const;
};

}
