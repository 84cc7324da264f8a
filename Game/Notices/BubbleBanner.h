#pragma once

#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Notices {

struct IBubbleBannerView : IContract {
    virtual float DefaultShowDuration() const = 0;
    virtual void SetDescription(const std::string& description) = 0;
    virtual void SetCheckmarkActive(bool isActive) = 0;
};

class BubbleBannerView : public AnimatedWindowView, public IBubbleBannerView {
    float DefaultShowDuration() const override { return 5; }
    void SetDescription(const std::string& description) override { m_text->SetText(description); }
    void SetCheckmarkActive(bool isActive) override { m_checkmark->SetActive(isActive); }

    Control<Label> m_text{this, "Text"};
    Control<Object> m_checkmark{this, "Checkmark"};
};

// A short message that closes by itself.
class BubbleBannerPresenter : public Presenter<IBubbleBannerView, BubbleBannerPayload> {
    using Presenter::Presenter;

    void Initialize() override {
        View().SetDescription(Payload().description);
        View().SetCheckmarkActive(Payload().shouldShowCheckmark);
        const float seconds = Payload().showDuration > 0 ? Payload().showDuration : View().DefaultShowDuration();
        RunWhileOpen([this, seconds]() -> Task<> {
            co_await Get<Engine::Frame>().Seconds(seconds);
            Run(CloseAsync());
        });
    }
    void Release() override {
        if (const auto closed = Payload().onBubbleClosed) closed();
    }
};

}
