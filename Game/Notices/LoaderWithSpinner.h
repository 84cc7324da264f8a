#pragma once

#include "Engine/Objects/World.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Notices {

struct ILoaderWithSpinnerView : IContract {
    // `source` is called in every frame and returns the text. Without a `source`, only the spinner is shown.
    virtual void SetProgressTextSource(std::function<std::string()> source) = 0;
};

class LoaderWithSpinnerView : public AnimatedWindowView, public ILoaderWithSpinnerView {
public:
    // A modal window does not hide the windows below it.
    LoaderWithSpinnerView() { windowType = Velmora::Windows::WindowType::Modal; }

private:
    void SetProgressTextSource(std::function<std::string()> source) override {
        m_text->Owner().SetActive(source != nullptr);
        m_update.End();
        if (!source) return;
        m_update = World().Frame().OnPhase(Engine::FramePhase::Update,
                                           [this, source = std::move(source)] { m_text->SetText(source()); });
    }
    void OnDestroy() override { m_update.End(); }

    Control<Label> m_text{this, "Text"};
    Engine::Subscription m_update;
};

// Open this window with LoaderWithSpinnerPopupService.
class LoaderWithSpinnerPresenter : public Presenter<ILoaderWithSpinnerView, LoaderWithSpinnerPayload> {
    using Presenter::Presenter;
    void Initialize() override { View().SetProgressTextSource(Payload().progressTextProvider); }
};

}
