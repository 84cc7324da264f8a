#pragma once

#include <memory>
#include <vector>

#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Interface/Widgets/FeatureWidgetPresenter.h"
#include "Game/Services/Interface/Widgets/WidgetColumnView.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"

namespace Game::Services::Widgets {

using Configuration::WidgetKind;

// One of the two columns of buttons on the main screen: offers on the left, events on the right. The configuration
// lists the allowed features, and each feature decides whether its button is active.
class WidgetColumn : Engine::ServiceUser {
public:
    WidgetColumn(Engine::Container& services, WidgetKind kind);

    void Attach(Engine::Object& place);
    void Detach();

    Engine::Signal<> SlotsRebuilt;

    // The buttons in the column, from top to bottom.
    std::vector<FeatureWidgetViewBase*> Views() const;
    // The number of active buttons, including those without a slot.
    int32_t TotalActive() const { return m_totalActive; }
    int32_t MaxSlots() const { return m_maxSlots; }
    Configuration::OverflowMode OverflowMode() const { return m_overflowMode; }

private:
    struct Feature {
        std::string id;
        int32_t priority = 0;
        bool isActive = false;
        bool usesAlternativeIcon = false;
        int32_t activation = 0;  // order of first activation; decides between equal priorities
        Engine::Subscription subscription;
    };
    struct Slot {
        std::string featureId;
        bool usesAlternativeIcon = false;
        Engine::Handle<FeatureWidgetViewBase> view;
        std::unique_ptr<FeatureWidgetPresenter> presenter;
    };
    enum class Animate : bool { OnlyNew, All };

    void OnStateChanged(Feature& feature, const FeatureWidgetState& state);
    void Rebuild(Animate animate);
    std::vector<const Feature*> ActiveInOrder() const;
    void Fill(Slot& slot, const std::string& featureId, Animate animate);
    static void Clear(Slot& slot);
    FeatureWidgetViewBase& CreateView(const std::string& featureId, bool usesAlternativeIcon);

    const WidgetStateWatcher& m_states;
    int32_t m_maxSlots;
    Configuration::OverflowMode m_overflowMode;
    std::vector<std::unique_ptr<Feature>> m_features;
    int32_t m_activations = 0;

    Engine::Handle<WidgetColumnView> m_view;
    Engine::Handle<Engine::Object> m_content;
    std::vector<Slot> m_slots;
    int32_t m_totalActive = 0;
    bool m_isRebuilding = false;
    std::optional<Animate> m_isToBeRebuilt;
};

}
