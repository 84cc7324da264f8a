#pragma once

#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/LiveOps/WidgetStatePublisher.h"

namespace Game::LiveOps::inline Events {

// The button of an event on the main screen: it counts down to the end, and tokens of won levels fly into it, if the event has
// any. It follows the event by itself. Register it with RegisterWidget.
class EventWidget : public WidgetStatePublisher,
                    public WidgetTimerSource,
                    public Services::Widgets::IFeatureWidgetTapAction,
                    public Services::Widgets::IFeatureWidgetMainFlowHandler,
                    public Services::Widgets::IFeatureWidgetAnimationCallbackProcess {
public:
    // What a won level puts into the rewards buffer for it.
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
    // Whether there is something in the event for the player. One that loads pictures first asks for them, too.
    virtual bool IsShown() const { return m_event.TakesPart(); }
    // What only the button of this event shows. It may count down to something else, such as the next attempt.
    virtual void Decorate(FeatureWidgetState&) const {}
    // From where to where its bar fills while tokens fly in, from 0 to 1. Nothing if they are not to be seen.
    struct Fill {
        float from = 1;
        float to = 1;
    };
    virtual std::optional<Fill> TakeFill() { return Fill(); }

private:
    std::optional<FeatureWidgetState> PrepareState() final;
    void OnTimeUp() final { RefreshWidget(); }
    void Vibrate() const;

    WeeklyEvent& m_event;
    const Tokens m_tokens;
    Engine::Subscription m_changed;
};

}
