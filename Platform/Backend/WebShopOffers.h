#pragma once

#include <optional>
#include <vector>

#include "Platform/Backend/Routes.h"

namespace Platform::Backend {

// An offer of the web shop, as listed in Offers.json.
struct WebShopOffer {
    struct Name {
        std::string en, de, es;
        RECORD(Name);
    };

    std::string offerId;
    Name name;
    double price = 0;
    std::string currencyCode;
    std::string countryCode;
    RECORD(WebShopOffer);

    int32_t PriceInCents() const;
};

std::vector<WebShopOffer> ReadOffers(const World& world);
std::optional<WebShopOffer> FindOffer(const World& world, std::string_view offerId);

}
