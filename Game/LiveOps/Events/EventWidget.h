#pragma once

#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/LiveOps/WidgetStatePublisher.h"

namespace Game::LiveOps::inline Events {

// The button of an event on the main screen. It counts down to the end of the event, and updates itself when the event
// changes. Register the button with RegisterWidget.
class EventWidget : public WidgetStatePublisher,
                    public WidgetTimerSource,
                    public Services::Widgets::IFeatureWidgetTapAction,
                    public Services::Widgets::IFeatureWidgetMainFlowHandler,
                    public Services::Widgets::IFeatureWidgetAnimationCallbackProcess {
public:
    // The reward that a won level adds to the rewards buffer for this event.
    struct Tokens {
        Services::RewardsBuffer::RewardType type{};
        Services::RewardsBuffer::RewardOrigin origin = Services::RewardsBuffer::RewardOrigin::Common;
    };
    EventWidget(Engine::Container& services, WeeklyEvent& event, Tokens tokens);
    EventWidget(Engine::Container& services, WeeklyEvent& event) : EventWidget(services, event, Tokens()) {}

    std::string_view FeatureId() const override { return WidgetStatePublisher::FeatureId(); }
    void RefreshWidget() override;

    std::any TryBuild(const FeatureWidgetState& state,
                      std::span<const Services::RewardsBuffer::RewardEntry> rewards) override;
    void ProcessTokenFinished(Services::Widgets::FeatureWidgetViewBase& widget, const std::any& payload) override;
    void ProcessFinish(Services::Widgets::FeatureWidgetViewBase& widget, const std::any& payload) override;

protected:
    virtual bool IsShown() const { return m_event.TakesPart(); }
    // Adds the data that only this event shows. May change the end of the countdown, for example to the beginning of
    // the next attempt.
    virtual void Decorate(FeatureWidgetState&) const {}
    // The fill of the button's bar before and after the new tokens, from 0 to 1. Both are 0 if the button has no bar.
    struct Fill {
        float from = 0;
        float to = 0;
    };
    // Called before new tokens fly into the button. If it returns nullopt, they do not fly.
    virtual std::optional<Fill> TakeFill() { return Fill(); }

private:
    std::optional<FeatureWidgetState> PrepareState() final;
    void OnTimeUp() final { RefreshWidget(); }
    void Vibrate() const;

    WeeklyEvent& m_event;
    const Tokens m_tokens;
    Engine::Subscription m_changed;
    Engine::Subscription m_languageChanged;
};

}
