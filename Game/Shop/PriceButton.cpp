#include "Game/Shop/PriceButton.h"

namespace Game::Shop {

void PriceButton::SetPrice(const PackPrice& price) {
    const bool isKnown = !price.localized.empty();
    m_price->SetTextOrKey(GetDisplayPrice(price, *m_price));
    m_price->Owner().SetActive(isKnown);
    m_loader->SetActive(!isKnown);
    // Free gifts have no price in the ISO format.
    m_button->ignoresStrayTaps = !price.iso.empty();
    SetInteractable(isKnown);
}

}
