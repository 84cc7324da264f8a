#include "Game/Services/Interface/TopBar/HoodAccessService.h"

#include <algorithm>

namespace Game::Services::TopBar {

struct HoodAccess::Entry {
    std::string name;
    HoodAccessService* service = nullptr;  // null after the access has been released
    std::map<HoodCounterId, CounterIntent> intents;
    std::optional<NavigationBar::NavigationBarLook> navigationBar;

    const CounterIntent* Find(HoodCounterId counter) const {
        const auto found = intents.find(counter);
        return found == intents.end() ? nullptr : &found->second;
    }
};

namespace {

template <class T>
T& Provide(std::optional<T>& value) {
    return value ? *value : value.emplace();
}

template <class T>
void Fill(std::optional<T>& value, const std::optional<T>& below) {
    if (!value) value = below;
}

}

HoodAccess& HoodAccess::operator=(HoodAccess&& other) noexcept {
    if (this != &other) {
        Dispose();
        m_entry = std::move(other.m_entry);
    }
    return *this;
}

void HoodAccess::Dispose() {
    const auto entry = std::exchange(m_entry, nullptr);
    if (entry && entry->service) entry->service->Release(*entry);
}

template <class Change>
void HoodAccess::ChangeIntent(HoodCounterId counter, Change change) {
    if (!m_entry || !m_entry->service) return;
    change(m_entry->intents[counter]);
    m_entry->service->Apply(counter);
}

void HoodAccess::CreateCounter(HoodCounterId counter) {
    ChangeIntent(counter, [](CounterIntent& intent) { intent.existence = ExistenceIntent::Created; });
}

void HoodAccess::DestroyCounter(HoodCounterId counter) {
    ChangeIntent(counter, [](CounterIntent& intent) { intent.existence = ExistenceIntent::Destroyed; });
}

void HoodAccess::ShowCounter(HoodCounterId counter, std::optional<bool> animated, std::optional<float> disappearDelay) {
    ChangeIntent(counter, [&](CounterIntent& intent) {
        auto& visibility = Provide(intent.visibility);
        visibility.shown = true;
        visibility.appearAnimated = animated.value_or(visibility.appearAnimated);
        visibility.disappearDelay = disappearDelay.value_or(visibility.disappearDelay);
    });
}

void HoodAccess::HideCounter(HoodCounterId counter, std::optional<bool> animated, std::optional<float> disappearDelay) {
    ChangeIntent(counter, [&](CounterIntent& intent) {
        auto& visibility = Provide(intent.visibility);
        visibility.shown = false;
        visibility.disappearAnimated = animated.value_or(visibility.disappearAnimated);
        visibility.disappearDelay = disappearDelay.value_or(visibility.disappearDelay);
    });
}

void HoodAccess::SetBaseSorting(HoodCounterId counter, Ui::SortingLayerAndOrder sorting) {
    ChangeIntent(counter, [&](CounterIntent& intent) { intent.baseSorting = sorting; });
}

void HoodAccess::HighlightCounter(HoodCounterId counter, std::optional<Ui::SortingLayerAndOrder> sorting,
                                  std::optional<float> unhighlightDelay) {
    ChangeIntent(counter, [&](CounterIntent& intent) {
        auto& highlight = Provide(intent.highlight);
        highlight = {true, sorting, unhighlightDelay.value_or(highlight.unhighlightDelay)};
    });
}

void HoodAccess::UnhighlightCounter(HoodCounterId counter, std::optional<float> unhighlightDelay) {
    ChangeIntent(counter, [&](CounterIntent& intent) {
        auto& highlight = Provide(intent.highlight);
        highlight.on = false;
        highlight.unhighlightDelay = unhighlightDelay.value_or(highlight.unhighlightDelay);
    });
}

void HoodAccess::SetNavigationBar(NavigationBar::NavigationBarLook look) {
    if (!m_entry || !m_entry->service) return;
    m_entry->navigationBar = std::move(look);
    m_entry->service->ApplyNavigationBar();
}

HoodAccessService::HoodAccessService(HoodAccessConfig config, HoodService& hood,
                                     NavigationBar::NavigationBarPresence& navigationBar, Velmora::Logging::ILogger& logger)
    : m_config(std::move(config)), m_hood(hood), m_navigationBar(navigationBar), m_logger(logger) {}

HoodAccessService::~HoodAccessService() {
    for (const auto& entry : m_stack) entry->service = nullptr;
}

HoodAccess HoodAccessService::Access(std::string name, AsRoot asRoot) {
    auto entry = std::make_shared<Entry>();
    entry->name = std::move(name);
    entry->service = this;
    m_stack.insert(asRoot == AsRoot::Yes ? m_stack.begin() : m_stack.end(), entry);
    ApplyNavigationBar();
    return HoodAccess(std::move(entry));
}

HoodAccess HoodAccessService::AccessFrom(const Velmora::Windows::WindowId& window, AsRoot asRoot) {
    return AccessFrom(m_config.windows, "window", window.ToString(), asRoot);
}

HoodAccess HoodAccessService::AccessFrom(const HoodAccessId& id, AsRoot asRoot) {
    return AccessFrom(m_config.accesses, "hood access", id.id, asRoot);
}

HoodAccess HoodAccessService::AccessFrom(const std::vector<HoodAccessEntry>& entries, std::string_view kind,
                                         const std::string& id, AsRoot asRoot) {
    HoodAccess access = Access(id, asRoot);
    const auto found = std::ranges::find_if(
        entries, [&](const HoodAccessEntry& entry) { return std::ranges::find(entry.ids, id) != entry.ids.end(); });
    if (found == entries.end()) {
        m_logger.Error("Can't find {0} with id {1}", kind, id);
        return access;
    }
    access.m_entry->navigationBar = found->navigationBar;
    for (const auto& [counter, intent] : found->counters) {
        access.m_entry->intents[counter] = intent;
        Apply(counter);
    }
    ApplyNavigationBar();
    return access;
}

void HoodAccessService::Release(Entry& entry) {
    entry.service = nullptr;
    const auto found = std::ranges::find(m_stack, &entry, &std::shared_ptr<Entry>::get);
    const Released released{entry, static_cast<size_t>(found - m_stack.begin())};
    m_stack.erase(found);
    for (const auto& [counter, intent] : entry.intents) Apply(counter, &released);
    ApplyNavigationBar();
}

HoodAccessService::Wanted HoodAccessService::Resolve(HoodCounterId counter, const Released* released) const {
    CounterIntent said;
    CounterIntent saidAbove;  // only from accesses that are newer than the released one
    for (size_t i = m_stack.size(); i-- > 0;) {
        if (const CounterIntent* intent = m_stack[i]->Find(counter)) {
            Fill(said.existence, intent->existence);
            Fill(said.visibility, intent->visibility);
            Fill(said.baseSorting, intent->baseSorting);
            Fill(said.highlight, intent->highlight);
        }
        if (released && i >= released->place) saidAbove = said;
    }
    Wanted wanted{said.existence.value_or(ExistenceIntent::Destroyed), said.visibility.value_or(VisibilityIntent()),
                  said.baseSorting, said.highlight.value_or(HighlightIntent())};
    if (const CounterIntent* gone = released ? released->entry.Find(counter) : nullptr) {
        if (gone->visibility && !saidAbove.visibility) {
            wanted.visibility.disappearAnimated = gone->visibility->disappearAnimated;
            wanted.visibility.disappearDelay = gone->visibility->disappearDelay;
        }
        if (gone->highlight && !saidAbove.highlight) wanted.highlight.unhighlightDelay = gone->highlight->unhighlightDelay;
    }
    return wanted;
}

void HoodAccessService::Apply(HoodCounterId counter, const Released* released) {
    if (!m_hood.IsInitialized()) {
        m_effective.clear();
        return;
    }
    const Wanted wanted = Resolve(counter, released);
    const auto& [isShown, appearAnimated, disappearAnimated, disappearDelay] = wanted.visibility;
    EffectiveState& state = m_effective[counter];

    if (wanted.existence == ExistenceIntent::Destroyed || !m_hood.IsAvailable(counter)) {
        if (state.highlighted) m_hood.UnhighlightCounter(counter, wanted.highlight.unhighlightDelay);
        if (state.exists) m_hood.DestroyCounter(counter, disappearAnimated, disappearDelay);
        state = {};
        return;
    }
    if (!state.exists) m_hood.CreateCounter(counter);
    if (isShown && !state.shown) m_hood.ShowCounter(counter, appearAnimated);
    // If an old counter is waiting to be destroyed, CreateCounter keeps it instead of creating a new one. The old
    // counter may still be visible, so HideCounter is needed even if `state.exists` is false.
    if (!isShown && (state.shown || !state.exists)) m_hood.HideCounter(counter, disappearAnimated, disappearDelay);
    if (wanted.baseSorting) m_hood.SetBaseSorting(counter, *wanted.baseSorting);
    const bool isHighlighted = isShown && wanted.highlight.on;
    if (isHighlighted) {
        m_hood.HighlightCounter(counter, wanted.highlight.sorting);
    } else if (state.highlighted) {
        m_hood.UnhighlightCounter(counter, wanted.highlight.unhighlightDelay);
    }
    state = {.exists = true, .shown = isShown, .highlighted = isHighlighted};
}

void HoodAccessService::ApplyAll() {
    m_effective.clear();
    for (const HoodCounterId counter : {HoodCounterId::Coins, HoodCounterId::Lives, HoodCounterId::Stars}) Apply(counter);
}

// Only the newest access decides about the navigation bar.
void HoodAccessService::ApplyNavigationBar() {
    const auto* top = m_stack.empty() ? nullptr : m_stack.back().get();
    m_navigationBar.Set(top ? top->navigationBar.value_or(NavigationBar::NavigationBarLook())
                            : NavigationBar::NavigationBarLook());
}

}
