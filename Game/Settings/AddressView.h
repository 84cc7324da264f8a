#pragma once

#include "Engine/Application/Application.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Settings {

// Shows a web or mail address that this device could not open.
struct AddressView : BaseView {
    Signal<> CopyPressed;
    void Show(const std::string& address) {
        m_address->SetText(address);
        m_about->SetTextByKey("Address/Copy");
    }
    void ShowCopied() { m_about->SetTextByKey("Address/Copied"); }
    const std::string& Address() const { return m_address->text; }

private:
    Control<Button> m_button{this, "", CopyPressed};
    Control<Label> m_address{this, "Title"};
    Control<Label> m_about{this, "Text"};
};

struct IAddressHost : IContract {
    Signal<const std::string&> AddressCopied;
    virtual void ShowAddress(const std::string& address) = 0;
};

// A window with links out of the game.
template <class TContract>
class AddressHostView : public GameAnimatedWindowView, public TContract {
    void ShowAddress(const std::string& address) override {
        if (!m_address) {
            m_address = &Add<AddressView>(*m_panel, "Settings/Address");
            On(m_address->CopyPressed, [this] {
                this->AddressCopied.Fire(m_address->Address());
                m_address->ShowCopied();
            });
        }
        m_address->Show(address);
    }

    Control<Object> m_panel{this, "Panel"};
    AddressView* m_address = nullptr;
};

}
