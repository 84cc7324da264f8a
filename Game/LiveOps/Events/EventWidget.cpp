#include "Game/LiveOps/Events/EventWidget.h"

#include "Engine/Text/Texts.h"
#include "Game/Services/Interface/Widgets/WidgetResolveAnimations.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::inline Events {

using Services::Widgets::FeatureWidgetViewBase;

EventWidget::EventWidget(Engine::Container& services, WeeklyEvent& event, Tokens tokens)
    : WidgetStatePublisher(services, event.Id()), WidgetTimerSource(services), m_event(event), m_tokens(tokens),
      m_changed(event.Changed.Subscribe([this] { WidgetStatePublisher::RefreshWidget(); })),
      m_languageChanged(services.Get<Engine::Texts>().changed.Subscribe([this] {
          if (Shown()) WidgetStatePublisher::RefreshWidget();
      })) {}

void EventWidget::RefreshWidget() {
    m_event.UpdateRun();
    WidgetStatePublisher::RefreshWidget();
}

std::optional<FeatureWidgetState> EventWidget::PrepareState() {
    if (!IsShown()) return std::nullopt;
    FeatureWidgetState state;
    if (m_event.IsRunning()) state.endsAtUtc = *m_event.Now() + m_event.TimeLeft();
    Decorate(state);
    return state;
}

std::any EventWidget::TryBuild(const FeatureWidgetState&, std::span<const Services::RewardsBuffer::RewardEntry> rewards) {
    const int32_t count = Services::RewardsBuffer::Amount(rewards, m_tokens.type, m_tokens.origin);
    const auto fill = count > 0 ? TakeFill() : std::nullopt;
    if (!fill) return {};
    return Services::Widgets::WinStreakKeysPayload{.keysCount = count, .toProgress = fill->to, .fromProgress = fill->from};
}

void EventWidget::Vibrate() const {
    Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::LightImpact);
}

void EventWidget::ProcessTokenFinished(FeatureWidgetViewBase&, const std::any&) { Vibrate(); }

void EventWidget::ProcessFinish(FeatureWidgetViewBase&, const std::any&) { Vibrate(); }

}
