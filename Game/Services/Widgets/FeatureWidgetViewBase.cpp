#include "Game/Services/Widgets/FeatureWidgetViewBase.h"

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
    // The button may go while something flies to it.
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
    m_notification->SetActive(state.IsActive() && state.hasNotification);
    if (!state.IsActive()) return;
    const bool hasTimer = state.endsAtUtc && state.phase == Catalogues::FeatureWidgetPhase::Active;
    m_text->Owner().SetActive(hasTimer || !state.title.empty());
    if (!hasTimer) m_text->SetText(state.title);
    SetProgress(state.progress01);
    for (const char* extra : {"Extra", "Progress"}) {
        const bool isShown = extra == std::string_view("Extra") ? state.hasEnrichElements : state.progress01 > 0;
        if (auto* part = Owner().Find(extra)) part->SetActive(isShown);
    }
    if (state.hasStartAnimation) m_animator->Play("start");
}

void FeatureWidgetView::SetProgress(float to) {
    if (auto* fill = Owner().Find("Progress/Fill")) fill->Get<Engine::Area>()->anchor.max.x = std::clamp(to, 0.0f, 1.0f);
}

void FeatureWidgetView::RenderTimer(TimeLeft left) {
    // Less than a second still is one.
    const auto seconds = left.count() > 0 ? std::max<int64_t>(1, static_cast<int64_t>(left.count())) : 0;
    const auto say = [&](const char* key, int64_t large, int64_t small) {
        m_text->Say(key, {std::to_string(large), std::to_string(small)});
    };
    constexpr int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
    if (seconds == 0) {
        m_text->Say("Widget/Timer/Finished");
    } else if (seconds >= Day) {
        say("timeFormat/Timer1", seconds / Day, seconds % Day / Hour);
    } else if (seconds >= Hour) {
        say("timeFormat/Timer2", seconds / Hour, seconds % Hour / Minute);
    } else {
        say("timeFormat/Timer3", seconds / Minute, seconds % Minute);
    }
}

}
