#pragma once

#include <functional>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"

namespace Game::Services::Configuration {

// A service behind a feature flag. Each call through `->` checks the flag. It goes to the service while the flag is on,
// and to a stand-in while it is off:
//
//     Get<Switched<IMetaService>>()->AddStarsAsync(5)
template <class IService>
class Switched {
public:
    explicit Switched(std::function<IService&()> current) : m_current(std::move(current)) {}
    IService* operator->() const { return &m_current(); }

private:
    std::function<IService&()> m_current;
};

template <class IService, class Enabled, class Disabled>
void RegisterSwitched(Engine::Container& container, FeatureFlagKey flag) {
    Engine::Register<Enabled>(container);
    Engine::Register<Disabled>(container);
    container.Single<Switched<IService>>([flag](Engine::Container& c) {
        return std::make_unique<Switched<IService>>([&c, flag]() -> IService& {
            if (c.Get<FeatureFlagService>().IsEnabled(flag)) return c.Get<Enabled>();
            return c.Get<Disabled>();
        });
    });
}

}
