#pragma once

#include "Game/Notices/PlatformWindow.h"

namespace Game::Notices {

struct StoreSheetPayload {
    static constexpr Velmora::Windows::WindowId WindowId{"StoreSheet"};

    std::string content = "<sprite=coin> 3 000";
    std::string price = "$1.99";
    Answer<bool> isBought;
};

struct IStoreSheetView : IContract {
    Signal<> BuyPressed, CancelPressed;
    virtual void Show(const std::string& content, const std::string& price) = 0;
};

class StoreSheetView : public GameAnimatedWindowView, public IStoreSheetView {
    void Show(const std::string& content, const std::string& price) override {
        m_content->SetText(content);
        m_price->SetTextByKey("StoreSheet/Buy", {price});
    }

    Control<Button> m_buy{this, "Buy", BuyPressed, Blocked::DuringShow};
    Control<Button> m_cancel{this, "Cancel", CancelPressed, Blocked::DuringShow};
    Control<Label> m_price{this, "Buy"};
    Control<Label> m_content{this, "Content"};
};

// Stands in for the payment window of a phone's store.
class StoreSheetPresenter : public Presenter<IStoreSheetView, StoreSheetPayload> {
    using Presenter::Presenter;
    void Initialize() override {
        View().Show(Payload().content, Payload().price);
        On(View().BuyPressed, [this] { return AnswerAsync(true); });
        On(View().CancelPressed, [this] { return AnswerAsync(false); });
    }
    Task<> AnswerAsync(bool isBought) {
        Payload().isBought.SetValue(isBought);
        return CloseAsync();
    }
};

}
