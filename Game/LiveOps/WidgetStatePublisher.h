#pragma once

#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Content/Catalogues/WidgetPrefabCatalogProvider.h"
#include "Game/Services/Interface/Widgets/FeatureContracts.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"

namespace Game::LiveOps {

using Services::Widgets::FeatureWidgetPhase;
using Services::Widgets::FeatureWidgetState;

// Publishes the state of a feature's button on the main screen.
class WidgetStatePublisher : public Services::Widgets::IMainWidgetStatePublisher,
                             public Services::Widgets::IMainWidgetRefreshable,
                             public virtual Services::Widgets::IFeatureWidgetPart,
                             protected FeaturePart {
public:
    WidgetStatePublisher(Engine::Container& services, std::string_view featureId)
        : FeaturePart(services), m_featureId(featureId) {}

    std::string_view FeatureId() const override { return m_featureId; }
    void RefreshWidget() override { Publish(StartAnimation::IfNew); }
    void SetLastState() override;

protected:
    // Returns the button's state, or nullopt to hide the button. Buttons of offers also start their offer here if it is
    // due. The caller sets the feature's id, and adds the start animation if the button was hidden.
    virtual std::optional<FeatureWidgetState> PrepareState() = 0;

    // The state that was published last. Null while the button is hidden.
    const FeatureWidgetState* Shown() const;
    void Hide() { m_states.Publish(FeatureWidgetState::Hidden(m_featureId)); }

private:
    enum class StartAnimation : uint8_t { IfNew, Always };
    void Publish(StartAnimation animation);

    const std::string m_featureId;
    Services::Widgets::WidgetStateWatcher& m_states = Get();
};

// Tells the button of a feature every second how much time is left until `endsAtUtc`, which is part of the button's
// state.
class WidgetTimerSource : public Services::Widgets::IFeatureWidgetTimerSource {
public:
    explicit WidgetTimerSource(Engine::Container& services);

    Engine::Subscription Subscribe(std::function<void(Services::Widgets::TimeLeft)> onTick, bool immediate) override;

protected:
    // Zero if the button's state has no end, or if the server time is unknown.
    Services::Widgets::TimeLeft GetRemaining() const;
    // Called each time GetRemaining becomes zero.
    virtual void OnTimeUp() {}

private:
    void Tick();

    Engine::Container& m_container;
    Engine::Signal<Services::Widgets::TimeLeft> m_ticked;
    std::shared_ptr<void> m_timer;
    bool m_isTimeUp = false;
};

// `prefab` is the name of the button's template. Leave it empty if WidgetPrefabCatalog.json has a template for the
// feature.
template <class T>
void RegisterWidget(Engine::Container& container, std::string prefab = {}) {
    using namespace Services::Widgets;
    auto widget = container.Single<T>(Engine::MakeWithServices<T>);
    if (!prefab.empty()) {
        container.Single<Services::Catalogues::FeatureWidgetPrefabEntry>([prefab = std::move(prefab)](Engine::Container& c) {
            return std::make_unique<Services::Catalogues::FeatureWidgetPrefabEntry>(std::string(c.Get<T>().FeatureId()),
                                                                                    prefab);
        });
    }
    const auto as = [&]<class Contract>(std::type_identity<Contract>) {
        if constexpr (std::is_base_of_v<Contract, T>) widget.template As<Contract>();
    };
    widget.template As<T>();
    as(std::type_identity<IMainWidgetStatePublisher>());
    as(std::type_identity<IMainWidgetRefreshable>());
    as(std::type_identity<IFeatureWidgetTapAction>());
    as(std::type_identity<IFeatureWidgetTimerSource>());
    as(std::type_identity<IFeatureWidgetMainFlowHandler>());
    as(std::type_identity<IFeatureWidgetAnimationCallbackProcess>());
}

}
