#pragma once

#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Shop/Packs/SpecialPacks.h"

namespace Game::Shop {

// While the price is unknown, the button is disabled and shows a spinner. While it shows a price, it ignores stray taps.
// The template of the button is Shop/PriceButton.
class PriceButton : public BaseView {
public:
    Signal<> Pressed;

    // Instead of a price, `price` can also hold another text, or the key of a translated text, such as
    // "EndlessTreasure/Free".
    void SetPrice(const PackPrice& price);
    void SetLoading() { SetPrice({}); }
    void SetInteractable(bool isInteractable) { m_button->SetInteractable(isInteractable); }

private:
    Control<Button> m_button{this, "", Pressed};
    Control<Label> m_price{this, "Price"};
    Control<Object> m_loader{this, "Loader"};
};

inline Signal<>& SignalOf(PriceButton& button) { return button.Pressed; }

inline const std::string& GetDisplayPrice(const PackPrice& price, const Label& label) {
    return label.HasGlyphsFor(price.localized) ? price.localized : price.iso;
}

}
