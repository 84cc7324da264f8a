#pragma once

#include <functional>
#include <map>
#include <memory>

#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Interface/TopBar/HoodCounterPresenter.h"
#include "Game/Services/Interface/TopBar/TopBarSettings.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::TopBar {

class HoodCounterPresenterFactory {
public:
    template <class TPresenter, class TView>
    void Register(HoodCounterId counter) {
        m_makers[counter] = {[](Engine::Container& services) -> std::unique_ptr<IHoodCounterPresenter> {
                                 return std::make_unique<TPresenter>(services);
                             },
                             [](Engine::Object& object) -> HoodCounterView& { return object.Add<TView>(); }};
    }

    std::unique_ptr<IHoodCounterPresenter> Create(HoodCounterId counter, Engine::Object& object,
                                                  const Velmora::Windows::ViewStyle& style,
                                                  Engine::Container& services) const;

private:
    struct Maker {
        std::unique_ptr<IHoodCounterPresenter> (*makePresenter)(Engine::Container& services);
        HoodCounterView& (*addView)(Engine::Object& object);
    };
    std::map<HoodCounterId, Maker> m_makers;
};

// Creates and shows the counters of the top bar. HoodAccessService decides which ones.
class HoodService : Engine::ServiceUser {
public:
    explicit HoodService(Engine::Container& services);

    // New counters become children of `content`. `ReleaseCounters` destroys all counters. After that, call `Initialize`
    // again before creating new ones.
    void Initialize(std::vector<HoodConfigItem> counters, Engine::Object& content);
    void ReleaseCounters();
    bool IsInitialized() const { return m_content.Get() != nullptr; }

    bool IsAvailable(HoodCounterId counter) const;
    void CreateCounter(HoodCounterId counter);
    void DestroyCounter(HoodCounterId counter, bool animated = false, float delay = 0);
    void ShowCounter(HoodCounterId counter, bool animated = false);
    void HideCounter(HoodCounterId counter, bool animated = false, float delay = 0);
    void SetBaseSorting(HoodCounterId counter, Ui::SortingLayerAndOrder sorting);
    // Draws the counter above other parts of the interface.
    void HighlightCounter(HoodCounterId counter, std::optional<Ui::SortingLayerAndOrder> sorting = {});
    void UnhighlightCounter(HoodCounterId counter, float delay = 0);
    bool IsHighlighted(HoodCounterId counter) const;
    bool IsAnyShown() const;

    // Null if the counter does not exist.
    HoodCounterView* GetCounterView(HoodCounterId counter) const;
    template <class TPresenter>
    TPresenter* TryGetCounter() const {
        for (const auto& [id, counter] : m_counters) {
            if (auto* found = dynamic_cast<TPresenter*>(counter->presenter.get())) return found;
        }
        return nullptr;
    }

private:
    static constexpr const char* LogTag = "[hood]";

    struct Counter {
        explicit Counter(const Engine::ErrorReporter& errors) : hiding(errors), leaving(errors), unhighlighting(errors) {}
        int32_t order = 0;
        std::unique_ptr<IHoodCounterPresenter> presenter;
        // Tasks that hide the counter, destroy it or end its highlight, possibly after a delay.
        Engine::TaskScope hiding;
        Engine::TaskScope leaving;
        Engine::TaskScope unhighlighting;
    };

    Counter* Find(HoodCounterId counter) const;
    Engine::Task<> HideAsync(HoodCounterId counter, bool animated, float delay);
    Engine::Task<> LeaveAsync(HoodCounterId counter, bool animated, float delay);
    void Destroy(HoodCounterId counter);

    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Engine::Frame& m_frame = Get();
    std::vector<HoodConfigItem> m_configs;
    Engine::Handle<Engine::Object> m_content;
    std::map<HoodCounterId, std::unique_ptr<Counter>> m_counters;
};

}
