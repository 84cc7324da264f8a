#include "Game/Shop/PriceButton.h"

namespace Game::Shop {

void PriceButton::SetPrice(const PackPrice& price) {
    m_price->SetText(GetDisplayPrice(price, *m_price));
    SetLoaderState(false);
}

void PriceButton::SetLoaderState(bool isLoading) {
    m_price->Owner().SetActive(!isLoading);
    m_loader->SetActive(isLoading);
}

}
