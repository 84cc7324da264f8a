#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"

namespace Game::Services::Purchases::inline Orders {

std::string IAPPurchaseService::GetProductPrice(std::string_view productId) const {
    const auto* product = GetProduct(productId);
    return product ? product->localizedPriceString : std::string();
}

std::string IAPPurchaseService::GetProductPriceWithISO(std::string_view productId) const {
    const auto* product = GetProduct(productId);
    return product ? product->localizedPrice.ToText() + " " + product->isoCurrencyCode : " ";
}

}
