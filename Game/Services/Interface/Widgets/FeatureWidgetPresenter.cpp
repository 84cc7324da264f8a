#include "Game/Services/Interface/Widgets/FeatureWidgetPresenter.h"

#include "Engine/Events/DisposableAction.h"
#include "Engine/Frame/Frame.h"

namespace Game::Services::Widgets {

FeatureWidgetTapHandler::FeatureWidgetTapHandler(Engine::Container& services)
    : ServiceUser(services), m_work(Get<Engine::Frame>().Errors()) {
    std::set<std::string_view> known;
    for (const auto* action : Services().All<IFeatureWidgetTapAction>()) {
        if (known.insert(action->FeatureId()).second) continue;
        m_logger.Warning("Duplicate widget tap action for featureId='{0}'. Last one wins.", action->FeatureId());
    }
}

void FeatureWidgetTapHandler::ProcessTap(const std::string& featureId) {
    if (m_inFlight.contains(featureId)) return;
    if (auto* action = FindForFeature<IFeatureWidgetTapAction>(Services(), featureId)) {
        m_work.Run(HandleAsync(featureId, *action));
    } else {
        m_logger.Warning("No tap action registered for widget featureId='{0}'", featureId);
    }
}

Engine::Task<> FeatureWidgetTapHandler::HandleAsync(std::string featureId, IFeatureWidgetTapAction& action) {
    m_inFlight.insert(featureId);
    const Engine::DisposableAction done([&] { m_inFlight.erase(featureId); });
    try {
        co_await action.HandleTapAsync();
    } catch (const std::exception& error) {
        m_logger.Error("Widget tap action error for featureId='{0}': {1}", featureId, error.what());
    } catch (const Engine::Cancelled&) {
        m_logger.Error("Widget tap action error for featureId='{0}': {1}", featureId, "cancelled");
    }
}

FeatureWidgetPresenter::FeatureWidgetPresenter(Engine::Container& services, FeatureWidgetViewBase& view)
    : ServiceUser(services), m_view(view),
      m_click(view.OnClick.Subscribe([this] { Get<FeatureWidgetTapHandler>().ProcessTap(m_view->featureId); })) {}

void FeatureWidgetPresenter::SetState(const Catalogues::FeatureWidgetState& state) {
    m_view->Render(state);
    if (state.phase != Catalogues::FeatureWidgetPhase::Active || !state.isVisible || !state.endsAtUtc) {
        m_timer.reset();
    } else if (!m_timer) {
        if (auto* source = FindForFeature<IFeatureWidgetTimerSource>(Services(), m_view->featureId)) {
            const auto tick = [view = m_view](TimeLeft left) {
                if (view) view->RenderTimer(left);
            };
            m_timer = source->Subscribe(tick, true);
        }
    }
}

}
