#include "Game/Services/Purchases/IAPPurchaseService.h"

namespace Game::Services::Purchases {

std::string IAPPurchaseService::GetProductPrice(std::string_view productId) const {
    const auto* product = GetProduct(productId);
    return product ? product->localizedPriceString : std::string();
}

std::string IAPPurchaseService::GetProductPriceWithISO(std::string_view productId) const {
    const auto* product = GetProduct(productId);
    return product ? product->localizedPrice.ToText() + " " + product->isoCurrencyCode : " ";
}

}
