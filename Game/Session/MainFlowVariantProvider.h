#pragma once

#include "Game/Session/MainFlow.h"

namespace Game::Session {

// Some steps after a won level have two implementations. `mainFlow` is for players who return to the main screen after
// each level, and `legacy` for players who continue with the next level. Call Get each time, because the choice can
// change.
template <class T>
class MainFlowVariantProvider {
public:
    MainFlowVariantProvider(const MainFlowAvailabilityService& availability, T& legacy, T& mainFlow)
        : m_availability(availability), m_legacy(legacy), m_mainFlow(mainFlow) {}

    T& Get() const { return m_availability.IsEnabled() ? m_mainFlow : m_legacy; }

private:
    const MainFlowAvailabilityService& m_availability;
    T& m_legacy;
    T& m_mainFlow;
};

template <class T, class Legacy, class MainFlow>
void RegisterMainFlowVariants(Engine::Container& container) {
    Engine::Register<Legacy>(container);
    Engine::Register<MainFlow>(container);
    container.Single<MainFlowVariantProvider<T>>([](Engine::Container& c) {
        return std::make_unique<MainFlowVariantProvider<T>>(c.Get<MainFlowAvailabilityService>(), c.Get<Legacy>(),
                                                            c.Get<MainFlow>());
    });
}

}
