#include "Game/Services/Interface/TopBar/HoodService.h"

#include <algorithm>

#include "Engine/Objects/Templates.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"

namespace Game::Services::TopBar {

using Engine::Task;

std::unique_ptr<IHoodCounterPresenter> HoodCounterPresenterFactory::Create(HoodCounterId counter, Engine::Object& object,
                                                                           const Velmora::Windows::ViewStyle& style,
                                                                           Engine::Container& services) const {
    const auto found = m_makers.find(counter);
    if (found == m_makers.end()) throw std::logic_error("No presenter for " + std::string(Engine::NameOf(counter)));
    HoodCounterView& view = found->second.addView(object);
    view.FindControls(style);
    view.Initialize();
    auto presenter = found->second.makePresenter(services);
    presenter->BindView(view);
    presenter->Initialize();
    return presenter;
}

HoodService::HoodService(Engine::Container& services) : ServiceUser(services) {}

void HoodService::Initialize(std::vector<HoodConfigItem> counters, Engine::Object& content) {
    m_configs = std::move(counters);
    m_content = content;
}

void HoodService::ReleaseCounters() {
    for (auto& [id, counter] : std::exchange(m_counters, {})) counter->presenter->Release();
    m_content = {};
}

HoodService::Counter* HoodService::Find(HoodCounterId counter) const {
    const auto found = m_counters.find(counter);
    return found == m_counters.end() || !found->second->presenter->BaseView() ? nullptr : found->second.get();
}

HoodCounterView* HoodService::GetCounterView(HoodCounterId counter) const {
    const Counter* found = Find(counter);
    return found ? found->presenter->BaseView() : nullptr;
}

bool HoodService::IsAvailable(HoodCounterId counter) const {
    for (const auto* provider : Services().All<IHoodCounterAvailabilityProvider>()) {
        if (provider->HoodCounterId() != counter || provider->IsAvailable()) continue;
        m_logger.Debug("{0} CreateCounter Cancelled - counter with id '{1}' has skipped because of unavailable", LogTag,
                       counter);
        return false;
    }
    return true;
}

void HoodService::CreateCounter(HoodCounterId counter) {
    if (!IsInitialized()) {
        m_logger.Error("{0} CreateCounter Failed - hood service is not initialized for counter '{1}'", LogTag, counter);
        return;
    }
    if (auto* existing = Find(counter)) {
        existing->leaving.EndAll();
        return;
    }
    const auto config = std::ranges::find(m_configs, counter, &HoodConfigItem::counterId);
    if (config == m_configs.end()) {
        m_logger.Error("{0} CreateCounter Failed - config doesn't contain counter with id '{1}'", LogTag, counter);
        return;
    }
    auto& templates = Get<Engine::Templates>();
    const std::string look = Get<Configuration::IUiVariantConfig>().UseNewUI() ? "new" : "classic";
    Engine::Object& object = templates.Create(config->prefab, *m_content, {{"look", look}});
    object.SetName(std::string(Engine::NameOf(counter)));
    auto created = std::make_unique<Counter>(m_frame.Errors());
    created->order = config->order;
    created->presenter = Get<HoodCounterPresenterFactory>().Create(counter, object, {&templates, look}, Services());
    object.SetSiblingIndex(static_cast<size_t>(
        std::ranges::count_if(m_counters, [&](const auto& other) { return other.second->order < config->order; })));
    m_counters.insert_or_assign(counter, std::move(created));
}

void HoodService::DestroyCounter(HoodCounterId counter, bool animated, float delay) {
    auto* found = Find(counter);
    if (!found) return;
    found->hiding.EndAll();
    found->leaving.EndAll();
    found->leaving.Run([this, counter, animated, delay] { return LeaveAsync(counter, animated, delay); });
}

Task<> HoodService::LeaveAsync(HoodCounterId counter, bool animated, float delay) {
    if (delay > 0) co_await m_frame.Seconds(delay, {}, Engine::TimeKind::Unscaled);
    if (auto* view = GetCounterView(counter); view && animated) co_await view->HideAnimated();
    Destroy(counter);
}

void HoodService::Destroy(HoodCounterId counter) {
    if (auto gone = m_counters.extract(counter)) gone.mapped()->presenter->Release();
}

void HoodService::ShowCounter(HoodCounterId counter, bool animated) {
    auto* found = Find(counter);
    if (!found) return;
    found->hiding.EndAll();
    found->leaving.EndAll();
    auto& view = *found->presenter->BaseView();
    if (animated && !view.IsShown()) {
        view.ShowAnimated();
    } else {
        view.ShowImmediate();
    }
}

void HoodService::HideCounter(HoodCounterId counter, bool animated, float delay) {
    auto* found = Find(counter);
    if (!found) return;
    found->hiding.EndAll();
    found->hiding.Run(HideAsync(counter, animated, delay));
}

Task<> HoodService::HideAsync(HoodCounterId counter, bool animated, float delay) {
    if (delay > 0) co_await m_frame.Seconds(delay, {}, Engine::TimeKind::Unscaled);
    auto* view = GetCounterView(counter);
    if (!view) co_return;
    if (animated) {
        co_await view->HideAnimated();
    } else {
        view->HideImmediate();
    }
}

void HoodService::SetBaseSorting(HoodCounterId counter, Ui::SortingLayerAndOrder sorting) {
    if (auto* view = GetCounterView(counter)) view->SetBaseSorting(sorting);
}

void HoodService::HighlightCounter(HoodCounterId counter, std::optional<Ui::SortingLayerAndOrder> sorting) {
    auto* found = Find(counter);
    if (!found) return;
    found->unhighlighting.EndAll();
    found->presenter->BaseView()->OverrideSorting(sorting.value_or(Ui::GlobalSorting::DefaultHighlight));
}

void HoodService::UnhighlightCounter(HoodCounterId counter, float delay) {
    auto* found = Find(counter);
    if (!found) return;
    found->unhighlighting.EndAll();
    found->unhighlighting.Run([this, counter, delay]() -> Task<> {
        if (delay > 0) co_await m_frame.Seconds(delay, {}, Engine::TimeKind::Unscaled);
        if (auto* view = GetCounterView(counter)) view->DisableOverride();
    });
}

bool HoodService::IsHighlighted(HoodCounterId counter) const {
    const auto* view = GetCounterView(counter);
    return view && view->IsHighlighted();
}

bool HoodService::IsAnyShown() const {
    return std::ranges::any_of(m_counters, [](const auto& counter) {
        const auto* view = counter.second->presenter->BaseView();
        return view && view->IsShown();
    });
}

}
