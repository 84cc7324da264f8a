#pragma once

#include "Game/Session/MainFlow.h"

namespace Game::Session {

// Has what follows a won level in two forms: for players who come home after each level, and for those who go on to the next
// one. Asked anew each time, for a player may change from one to the other.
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

// Registers both, and who chooses.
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
