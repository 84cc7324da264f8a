#include "Game/Services/Interface/Widgets/WidgetColumn.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Events/DisposableAction.h"
#include "Engine/Frame/Frame.h"
#include "Game/Services/Content/Catalogues/WidgetPrefabCatalogProvider.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"

namespace Game::Services::Widgets {

using Configuration::OverflowMode;

WidgetColumn::WidgetColumn(Engine::Container& services, WidgetKind kind)
    : ServiceUser(services), m_states(Get<WidgetStateWatcher>()) {
    const auto& config = Get<Configuration::MainWidgetsConfig>();
    const bool isLeft = kind == WidgetKind::Offer;
    m_maxSlots = std::max(0, isLeft ? config.maxOfferSlots : config.maxEventSlots);
    m_overflowMode = isLeft ? config.leftOverflow : config.rightOverflow;
    for (const auto& entry : config.Widgets(kind)) {
        const auto known = std::ranges::find(m_features, entry.id, [](const auto& feature) { return feature->id; });
        if (known != m_features.end()) {
            (*known)->priority = entry.priority;
        } else if (!entry.id.empty()) {
            m_features.push_back(std::make_unique<Feature>(entry.id, entry.priority));
        }
    }
    for (const auto& feature : m_features) {
        feature->subscription = Get<WidgetStateWatcher>().Subscribe(
            feature->id, [this, &feature = *feature](const auto& state) { OnStateChanged(feature, state); }, true);
    }
}

void WidgetColumn::Attach(Engine::Object& place) {
    m_view = place.Get<WidgetColumnView>();
    m_content = m_view ? m_view->content.Get() : &place;
    Rebuild(Animate::All);
}

void WidgetColumn::Detach() {
    for (Slot& slot : m_slots) Clear(slot);
    m_slots.clear();
    m_content = {};
}

std::vector<FeatureWidgetViewBase*> WidgetColumn::Views() const {
    std::vector<FeatureWidgetViewBase*> views;
    for (const Slot& slot : m_slots) {
        if (slot.view) views.push_back(slot.view.Get());
    }
    return views;
}

void WidgetColumn::OnStateChanged(Feature& feature, const FeatureWidgetState& state) {
    const bool isSameButton =
        feature.isActive == state.IsActive() && feature.usesAlternativeIcon == state.useAlternativeIcon;
    feature.isActive = state.IsActive();
    feature.usesAlternativeIcon = state.useAlternativeIcon;
    if (feature.isActive && feature.activation == 0) feature.activation = ++m_activations;
    if (!isSameButton) return Rebuild(Animate::OnlyNew);

    const auto slot = std::ranges::find_if(m_slots, [&](const Slot& candidate) {
        return candidate.featureId == feature.id && candidate.presenter && candidate.view;
    });
    if (slot != m_slots.end()) slot->presenter->SetState(state);
}

std::vector<const WidgetColumn::Feature*> WidgetColumn::ActiveInOrder() const {
    std::vector<const Feature*> active;
    for (const auto& feature : m_features) {
        if (feature->isActive) active.push_back(feature.get());
    }
    std::ranges::sort(active, {},
                      [](const Feature* feature) { return std::pair(-int64_t{feature->priority}, feature->activation); });
    return active;
}

void WidgetColumn::Rebuild(Animate animate) {
    if (!m_content) return;
    if (!m_isToBeRebuilt || animate == Animate::All) m_isToBeRebuilt = animate;
    // Creating a button may change the state of its feature, which calls Rebuild again. The loop below handles that.
    if (m_isRebuilding) return;
    m_isRebuilding = true;
    const Engine::DisposableAction done([this] { m_isRebuilding = false; });
    while (m_isToBeRebuilt) {
        const Animate now = *std::exchange(m_isToBeRebuilt, {});
        const auto active = ActiveInOrder();
        m_totalActive = static_cast<int32_t>(active.size());
        const size_t count = m_overflowMode == OverflowMode::Scroll
                                 ? active.size()
                                 : std::min(active.size(), static_cast<size_t>(m_maxSlots));
        for (size_t i = count; i < m_slots.size(); ++i) Clear(m_slots[i]);
        m_slots.resize(count);
        for (size_t i = 0; i < count; ++i) {
            Get<Engine::Frame>().Errors().Guard([&] { Fill(m_slots[i], active[i]->id, now); });
        }
    }
    if (m_view) m_view->Show(m_totalActive, m_maxSlots, m_overflowMode);
    SlotsRebuilt.Fire();
}

void WidgetColumn::Clear(Slot& slot) {
    slot.presenter.reset();
    if (slot.view) slot.view->Owner().Destroy();
    slot = {};
}

void WidgetColumn::Fill(Slot& slot, const std::string& featureId, Animate animate) {
    FeatureWidgetState state = *m_states.TryGet(featureId);
    const bool isNew = slot.featureId != featureId || !slot.view || !slot.presenter;
    if (isNew || slot.usesAlternativeIcon != state.useAlternativeIcon) {
        Clear(slot);
        auto& view = CreateView(featureId, state.useAlternativeIcon);
        view.Owner().SetSiblingIndex(static_cast<size_t>(&slot - m_slots.data()));
        slot = {featureId, state.useAlternativeIcon, view, std::make_unique<FeatureWidgetPresenter>(Services(), view)};
    }
    if (isNew || animate == Animate::All) state.hasStartAnimation = true;
    slot.presenter->SetState(state);
}

FeatureWidgetViewBase& WidgetColumn::CreateView(const std::string& featureId, bool usesAlternativeIcon) {
    using Catalogues::AlternativeIcon;
    const bool useNewUi = Get<Configuration::IUiVariantConfig>().UseNewUI();
    auto address = Get<Catalogues::WidgetPrefabCatalogProvider>().GetPrefabGuidAsync(
        featureId, useNewUi, usesAlternativeIcon ? AlternativeIcon::Yes : AlternativeIcon::No);
    // The catalogue is already loaded, so the task is done at once.
    const std::string prefab = address.IsDone() ? address.Take() : "";
    if (prefab.empty()) {
        throw std::runtime_error("No prefab guid found for featureId='" + featureId + "'. Check widget prefab catalog.");
    }
    auto& templates = Get<Engine::Templates>();
    const std::string look = useNewUi ? "new" : "classic";
    Engine::Object& object = templates.Create(prefab, *m_content, {{"look", look}});
    auto* view = object.Get<FeatureWidgetViewBase>();
    if (!view) view = &object.Add<FeatureWidgetView>();
    view->featureId = featureId;
    view->FindControls({&templates, look});
    return *view;
}

}
