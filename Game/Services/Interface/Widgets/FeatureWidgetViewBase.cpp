#include "Game/Services/Interface/Widgets/FeatureWidgetViewBase.h"

#include <algorithm>

#include "Engine/Events/DisposableAction.h"

namespace Game::Services::Widgets {

using Engine::Task;

Engine::Object& FeatureWidgetViewBase::MainFlowTarget() const {
    auto* target = Owner().Find("**/MainFlowTarget");
    return target ? *target : Owner();
}

Task<> FeatureWidgetViewBase::ResolveMainFlowAsync(std::any payload, FeatureWidgetResolveContext context) {
    if (context.onResolveStarted) context.onResolveStarted(*this);
    // The button may be destroyed during the animation.
    const Engine::DisposableAction finished([&context, self = Engine::Handle(this)] {
        if (self && context.onResolveFinished) context.onResolveFinished(*self);
    });
    if (auto* animation = Owner().Get<IFeatureWidgetResolveAnimation>()) {
        co_await animation->ResolveAsync(*this, payload, context);
    } else {
        co_await DefaultMainFlowAsync(payload, context);
    }
}

void FeatureWidgetView::Render(const Catalogues::FeatureWidgetState& state) {
    Activate(state.IsActive());
    const bool hasNews = state.IsActive() && state.hasNotification;
    m_notification->SetActive(hasNews);
    m_news->SetActive(hasNews);
    if (!state.IsActive()) return;
    const bool hasTimer = state.endsAtUtc && state.phase == Catalogues::FeatureWidgetPhase::Active;
    m_text->Owner().SetActive(hasTimer || !state.title.empty());
    m_textGround->SetSprite(hasNews ? "label-green" : "label");
    if (!hasTimer) m_text->SetText(state.title);
    m_mark->Owner().SetActive(!hasNews && !state.subtitle.empty());
    m_mark->SetText(state.subtitle);
    SetProgress(state.progress01);
    if (auto* extra = Owner().Find("**/Extra")) extra->SetActive(state.hasEnrichElements);
    if (state.hasStartAnimation) m_arrival->Begin(0.04f * static_cast<float>(Owner().SiblingIndex()));
}

void FeatureWidgetView::SetProgress(float to) {
    m_progress->SetActive(to > 0);
    // With a smaller width, the round ends of the bar would overlap.
    m_fill->anchor.max.x = to > 0 ? std::clamp(to, 0.16f, 1.0f) : 0;
}

void FeatureWidgetView::RenderTimer(TimeLeft left) {
    // The last second is shown as 1, not as 0.
    const auto seconds = left.count() > 0 ? std::max<int64_t>(1, static_cast<int64_t>(left.count())) : 0;
    const auto say = [&](const char* key, int64_t large, int64_t small) {
        m_text->SetTextByKey(key, {std::to_string(large), std::to_string(small)});
    };
    constexpr int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
    if (seconds == 0) {
        m_text->SetTextByKey("Widget/Timer/Finished");
    } else if (seconds >= Day) {
        say("timeFormat/Timer1", seconds / Day, seconds % Day / Hour);
    } else if (seconds >= Hour) {
        say("timeFormat/Timer2", seconds / Hour, seconds % Hour / Minute);
    } else {
        say("timeFormat/Timer3", seconds / Minute, seconds % Minute);
    }
}

}
