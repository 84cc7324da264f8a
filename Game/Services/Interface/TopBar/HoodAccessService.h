#pragma once

#include <map>
#include <memory>

#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Modules/Windows/WindowId.h"

namespace Game::Services::TopBar {

class HoodAccessService;

// The name of something without a window of its own that wants other counters while it goes on.
struct HoodAccessId {
    std::string id;
};

// What one screen wants of the top bar, for as long as this exists.
class HoodAccess {
public:
    HoodAccess() = default;
    HoodAccess(HoodAccess&&) noexcept = default;
    HoodAccess& operator=(HoodAccess&& other) noexcept;
    ~HoodAccess() { Dispose(); }

    void CreateCounter(HoodCounterId counter);
    void DestroyCounter(HoodCounterId counter);
    // What is not said stays as it was said here before.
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
    void Say(HoodCounterId counter, Change change);

    std::shared_ptr<Entry> m_entry;
};

// Decides how the top bar looks below everything that is open. Of each counter four things can be said: that it exists, that
// it is shown, on which layer, and that it stands out. In each the last one to open who says anything is right. In a
// presenter:
//
//     KeepWhileOpen(m_hood.AccessFrom(GameWindowsNames::ShopView));
//
// The counters follow as soon as there is a top bar.
class HoodAccessService {
public:
    // A root lies below all others.
    enum class AsRoot : bool { No, Yes };

    HoodAccessService(HoodAccessConfig config, HoodService& hood, NavigationBar::NavigationBarPresence& navigationBar,
                      Velmora::Logging::ILogger& logger);
    ~HoodAccessService();

    // The name is for those who debug it.
    HoodAccess Access(std::string name, AsRoot asRoot = AsRoot::No);
    // With what the settings say of the window or the name.
    HoodAccess AccessFrom(const Velmora::Windows::WindowId& window, AsRoot asRoot = AsRoot::No);
    HoodAccess AccessFrom(const HoodAccessId& id, AsRoot asRoot = AsRoot::No);

    // There is a new top bar.
    void ApplyAll();

private:
    friend class HoodAccess;
    using Entry = HoodAccess::Entry;

    // Who has just gone still decides how what he wanted ends.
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
    std::vector<std::shared_ptr<Entry>> m_stack;  // the last one is the uppermost
    std::map<HoodCounterId, EffectiveState> m_effective;
};

}
