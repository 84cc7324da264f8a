#pragma once

#include <functional>
#include <map>
#include <memory>

#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Interface/TopBar/HoodCounterPresenter.h"
#include "Game/Services/Interface/TopBar/TopBarSettings.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::TopBar {

// Which presenter and which view belong to a counter.
//
//     container.Get<HoodCounterPresenterFactory>().Register<HoodCoinsCounterPresenter, HoodCoinsCounterView>(Coins);
class HoodCounterPresenterFactory {
public:
    template <class TPresenter, class TView>
    void Register(HoodCounterId counter) {
        m_makers[counter] = {[](Engine::Container& services) -> std::unique_ptr<IHoodCounterPresenter> {
                                 return std::make_unique<TPresenter>(services);
                             },
                             [](Engine::Object& object) -> HoodCounterView& { return object.Add<TView>(); }};
    }

    // Throws std::logic_error if nobody has registered it.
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

// Makes the counters of the top bar and shows them. Who decides which is HoodAccessService; others look for a counter here.
class HoodService : Engine::ServiceUser {
public:
    explicit HoodService(Engine::Container& services);

    // From now on counters stand in `content`, until `ReleaseCounters`.
    void Initialize(std::vector<HoodConfigItem> counters, Engine::Object& content);
    void ReleaseCounters();
    bool IsInitialized() const { return m_content.Get() != nullptr; }

    bool IsAvailable(HoodCounterId counter) const;
    void CreateCounter(HoodCounterId counter);
    void DestroyCounter(HoodCounterId counter, bool animated = false, float delay = 0);
    void ShowCounter(HoodCounterId counter, bool animated = false);
    void HideCounter(HoodCounterId counter, bool animated = false, float delay = 0);
    void SetBaseSorting(HoodCounterId counter, Ui::SortingLayerAndOrder sorting);
    // Lifts it above everything else.
    void HighlightCounter(HoodCounterId counter, std::optional<Ui::SortingLayerAndOrder> sorting = {});
    void UnhighlightCounter(HoodCounterId counter, float delay = 0);
    bool IsHighlighted(HoodCounterId counter) const;
    // Whether they take the top of the screen.
    bool IsAnyShown() const;

    // Null if it does not exist.
    HoodCounterView* GetCounterView(HoodCounterId counter) const;
    // The counter with a presenter of this type, for a feature that has to tell it something. Null if it does not exist.
    template <class TPresenter>
    TPresenter* TryGetCounter() const {
        for (const auto& [id, counter] : m_counters) {
            if (auto* found = dynamic_cast<TPresenter*>(counter->presenter.get())) return found;
        }
        return nullptr;
    }

private:
    struct Counter {
        explicit Counter(const Engine::ErrorReporter& errors) : hiding(errors), leaving(errors), unhighlighting(errors) {}
        int32_t order = 0;
        std::unique_ptr<IHoodCounterPresenter> presenter;
        // What is to happen to it a little later.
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
