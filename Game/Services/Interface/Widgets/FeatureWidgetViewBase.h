#pragma once

#include "Engine/Interface/Arrival.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Game/Services/Interface/Widgets/FeatureContracts.h"
#include "Modules/Windows/Control.h"

namespace Game::Services::Widgets {

// Callbacks while rewards fly to a button. Each of them can be empty. `onTokenFinished` is called once, when all tokens
// have arrived. The current animations never call `onTokenArrived`.
struct FeatureWidgetResolveContext {
    using OnWidget = std::function<void(FeatureWidgetViewBase&)>;

    Engine::Object* tokensRoot = nullptr;
    OnWidget onResolveStarted;
    std::function<void(FeatureWidgetViewBase&, int32_t tokenIndex, int32_t tokenCount)> onTokenArrived;
    OnWidget onTokenFinished;
    std::function<void(FeatureWidgetViewBase&, float progress01)> onResolveProgress01;
    OnWidget onResolveFinished;
};

// Plays the animation of rewards that fly to the button. Implemented by a component on the same object as the view.
class IFeatureWidgetResolveAnimation {
public:
    virtual ~IFeatureWidgetResolveAnimation() = default;
    virtual Engine::Task<> ResolveAsync(FeatureWidgetViewBase& view, const std::any& payload,
                                        const FeatureWidgetResolveContext& context) = 0;
};

// The button of a feature on the main screen.
class FeatureWidgetViewBase : public Velmora::Windows::BaseView {
public:
    Engine::Signal<> OnClick;

    std::string featureId;

    virtual void Render(const Catalogues::FeatureWidgetState& state) = 0;
    virtual void RenderTimer(TimeLeft left) = 0;
    virtual void SetProgress(float to) = 0;
    virtual void PlayBounceAnimation() = 0;
    void Activate(bool isActive) { Owner().SetActive(isActive); }

    // The object to which tokens fly: the child "MainFlowTarget", or else the whole button.
    Engine::Object& MainFlowTarget() const;

    // Plays the animation of rewards that fly to the button.
    Engine::Task<> ResolveMainFlowAsync(std::any payload, FeatureWidgetResolveContext context);

protected:
    virtual Engine::Task<> DefaultMainFlowAsync(const std::any& payload, const FeatureWidgetResolveContext& context) {
        co_return;
    }
};

// The view of most buttons, for the template Common/Widget.
class FeatureWidgetView : public FeatureWidgetViewBase {
public:
    void Render(const Catalogues::FeatureWidgetState& state) override;
    void RenderTimer(TimeLeft left) override;
    void SetProgress(float to) override;
    void PlayBounceAnimation() override { m_animator->Play("bounce"); }

private:
    Velmora::Windows::Control<Engine::Button> m_button{this, "", OnClick};
    Velmora::Windows::Control<Engine::Animator> m_animator{this, ""};
    Velmora::Windows::Control<Engine::Arrival> m_arrival{this, ""};
    Velmora::Windows::Control<Engine::Label> m_text{this, "Text"};
    Velmora::Windows::Control<Engine::Image> m_textGround{this, "Text"};
    Velmora::Windows::Control<Engine::Label> m_mark{this, "Mark"};
    Velmora::Windows::Control<Engine::Object> m_progress{this, "Progress"};
    Velmora::Windows::Control<Engine::Area> m_fill{this, "Fill"};
    Velmora::Windows::Control<Engine::Object> m_news{this, "News"};
    Velmora::Windows::Control<Engine::Object> m_notification{this, "Dot"};
};

}
