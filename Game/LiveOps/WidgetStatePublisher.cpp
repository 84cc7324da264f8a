#include "Game/LiveOps/WidgetStatePublisher.h"

#include <algorithm>
#include <stdexcept>

#include "Game/Services/Foundation/Time/TimerHandler.h"

namespace Game::LiveOps {

using Services::Widgets::TimeLeft;
using Services::Widgets::WidgetStateWatcher;

const FeatureWidgetState* WidgetStatePublisher::Shown() const {
    const auto* state = m_states.TryGet(m_featureId);
    return state && state->phase == FeatureWidgetPhase::Active ? state : nullptr;
}

void WidgetStatePublisher::Publish(StartAnimation animation) {
    auto state = PrepareState();
    if (!state) return Hide();
    state->featureId = m_featureId;
    state->phase = FeatureWidgetPhase::Active;
    state->isVisible = true;
    state->hasStartAnimation |= animation == StartAnimation::Always || !Shown();
    m_states.Publish(std::move(*state));
}

void WidgetStatePublisher::SetLastState() {
    const auto* shown = Shown();
    if (!shown) return Publish(StartAnimation::Always);
    FeatureWidgetState state = *shown;
    state.hasStartAnimation = false;
    m_states.Publish(std::move(state));
}

WidgetTimerSource::WidgetTimerSource(Engine::Container& services) : m_container(services) {}

Engine::Subscription WidgetTimerSource::Subscribe(std::function<void(TimeLeft)> onTick, bool immediate) {
    if (!onTick) throw std::invalid_argument("onTick is empty");
    auto subscription = m_ticked.Subscribe(onTick);
    m_isTimeUp = false;
    if (!m_timer) {
        m_timer = m_container.Get<Services::Time::TimerHandler>().AddTimer({.periodicCallback = [this](double) { Tick(); }});
    }
    if (immediate) onTick(GetRemaining());
    return subscription;
}

TimeLeft WidgetTimerSource::GetRemaining() const {
    const auto* state = m_container.Get<WidgetStateWatcher>().TryGet(FeatureId());
    const auto now = m_container.Get<Services::Time::IServerTimeProvider>().SyncedUtcTime();
    if (!state || !state->endsAtUtc || !now) return {};
    return std::max<TimeLeft>(*state->endsAtUtc - *now, TimeLeft());
}

void WidgetTimerSource::Tick() {
    const TimeLeft left = GetRemaining();
    m_ticked.Fire(left);
    const bool wasUp = std::exchange(m_isTimeUp, left <= TimeLeft());
    if (m_isTimeUp && !wasUp) OnTimeUp();
}

}
