#pragma once

#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Shop/Packs/SpecialPacks.h"

namespace Game::Shop {

// A button with a price. As long as there is none, because the store is not ready or does not sell this, it has a spinner and
// cannot be pressed. Its template is Shop/PriceButton, and a view has it as
//
//     Control<PriceButton> m_buy{this, "Buy", BuyPressed, Blocked::DuringShow};
class PriceButton : public BaseView {
public:
    Signal<> Pressed;

    // With the code of the currency if the font lacks its sign. What costs no money has a text of its own here, or its key.
    void SetPrice(const PackPrice& price);
    void SetLoading() { SetPrice({}); }
    void SetInteractable(bool isInteractable) { m_button->SetInteractable(isInteractable); }

private:
    Control<Button> m_button{this, "", Pressed};
    Control<Label> m_price{this, "Price"};
    Control<Object> m_loader{this, "Loader"};
};

inline Signal<>& SignalOf(PriceButton& button) { return button.Pressed; }

// As the letters of a label can write it.
inline const std::string& GetDisplayPrice(const PackPrice& price, const Label& label) {
    return label.CanWrite(price.localized) ? price.localized : price.iso;
}

}
