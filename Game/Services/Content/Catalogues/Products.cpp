#include "Game/Services/Content/Catalogues/Products.h"

namespace Game::Services::Catalogues {

RECORD_MEMBERS(IAPItem, "Game.Services.Catalogues.IAPItem", productId, iapItemType, canBeRestored)
RECORD_MEMBERS(IAPProductsStorage, "Game.Services.Catalogues.IAPProductsStorage", items)
RECORD_MEMBERS(CoinsPackResourceData, "Game.Services.Catalogues.CoinsPackResourceData", iconId, sprite, spriteNewUi)
RECORD_MEMBERS(IAPProductsResourcesStorage, "Game.Services.Catalogues.IAPProductsResourcesStorage", resources)

std::string IAPItem::ShortProductId() const {
    const size_t dot = productId.rfind('.');
    return dot == std::string::npos || dot + 1 == productId.size() ? productId : productId.substr(dot + 1);
}

}
