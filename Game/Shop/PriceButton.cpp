#include "Game/Shop/PriceButton.h"

namespace Game::Shop {

void PriceButton::SetPrice(const PackPrice& price) {
    m_price->SetText(GetDisplayPrice(price, *m_price));
    // The store may not know this product yet.
    SetLoaderState(price.localized.empty());
}

void PriceButton::SetLoaderState(bool isLoading) {
    m_price->Owner().SetActive(!isLoading);
    m_loader->SetActive(isLoading);
}

}
