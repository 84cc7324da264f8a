#pragma once

#include <map>
#include <memory>

#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Modules/Windows/WindowId.h"

namespace Game::Services::TopBar {

class HoodAccessService;

// Names a part of the game that has no window but needs certain counters in the top bar, for example "DiggingMiniGame".
struct HoodAccessId {
    std::string id;
};

// The requests of one screen to the top bar. They apply as long as this object exists.
class HoodAccess {
public:
    HoodAccess() = default;
    HoodAccess(HoodAccess&&) noexcept = default;
    HoodAccess& operator=(HoodAccess&& other) noexcept;
    ~HoodAccess() { Dispose(); }

    void CreateCounter(HoodCounterId counter);
    void DestroyCounter(HoodCounterId counter);
    // Delays are in seconds. Omitted parameters keep their previous values, except for `sorting`: if it is omitted,
    // GlobalSorting::DefaultHighlight is used.
    void ShowCounter(HoodCounterId counter, std::optional<bool> animated = {}, std::optional<float> disappearDelay = {});
    void HideCounter(HoodCounterId counter, std::optional<bool> animated = {}, std::optional<float> disappearDelay = {});
    void SetBaseSorting(HoodCounterId counter, Ui::SortingLayerAndOrder sorting);
    void HighlightCounter(HoodCounterId counter, std::optional<Ui::SortingLayerAndOrder> sorting = {},
                          std::optional<float> unhighlightDelay = {});
    void UnhighlightCounter(HoodCounterId counter, std::optional<float> unhighlightDelay = {});
    void SetNavigationBar(NavigationBar::NavigationBarLook look);

    void Dispose();

private:
    friend class HoodAccessService;
    struct Entry;
    explicit HoodAccess(std::shared_ptr<Entry> entry) : m_entry(std::move(entry)) {}
    template <class Change>
    void ChangeIntent(HoodCounterId counter, Change change);

    std::shared_ptr<Entry> m_entry;
};

// Decides which counters the top bar shows. For each counter, there are four properties: existence, visibility, sorting
// and highlight. For each property, the newest access that sets it decides. In a presenter:
//
//     KeepWhileOpen(m_hood.AccessFrom(GameWindowsNames::ShopView));
//
// Requests that are made before there is a top bar are applied when it is created.
class HoodAccessService {
public:
    // With AsRoot::Yes, the requests count as the oldest, so all other requests override them.
    enum class AsRoot : bool { No, Yes };

    HoodAccessService(HoodAccessConfig config, HoodService& hood, NavigationBar::NavigationBarPresence& navigationBar,
                      Velmora::Logging::ILogger& logger);
    ~HoodAccessService();

    // `name` is only for debugging.
    HoodAccess Access(std::string name, AsRoot asRoot = AsRoot::No);
    // Starts with the requests that HoodAccessConfig contains for this window or id.
    HoodAccess AccessFrom(const Velmora::Windows::WindowId& window, AsRoot asRoot = AsRoot::No);
    HoodAccess AccessFrom(const HoodAccessId& id, AsRoot asRoot = AsRoot::No);

    // Call this when a new top bar has been created.
    void ApplyAll();

private:
    friend class HoodAccess;
    using Entry = HoodAccess::Entry;

    // An access that has just been destroyed. Its settings for delays and animations still apply to the counters that
    // disappear with it.
    struct Released {
        const Entry& entry;
        size_t place;
    };
    struct Wanted {
        ExistenceIntent existence = ExistenceIntent::Destroyed;
        VisibilityIntent visibility;
        std::optional<Ui::SortingLayerAndOrder> baseSorting;
        HighlightIntent highlight;
    };
    struct EffectiveState {
        bool exists = false;
        bool shown = false;
        bool highlighted = false;
    };

    HoodAccess AccessFrom(const std::vector<HoodAccessEntry>& entries, std::string_view kind, const std::string& id,
                          AsRoot asRoot);
    Wanted Resolve(HoodCounterId counter, const Released* released) const;
    void Apply(HoodCounterId counter, const Released* released = nullptr);
    void ApplyNavigationBar();
    void Release(Entry& entry);

    const HoodAccessConfig m_config;
    HoodService& m_hood;
    NavigationBar::NavigationBarPresence& m_navigationBar;
    Velmora::Logging::ILogger& m_logger;
    std::vector<std::shared_ptr<Entry>> m_stack;  // the newest is last
    std::map<HoodCounterId, EffectiveState> m_effective;
};

}
