#pragma once

#include <type_traits>

#include "Engine/Composition/Container.h"

namespace Engine {

// The base of what needs many services: presenters, states, features. Each is named once, as a member,
//
//     IAudioService& m_audio = Get();
//
// and for a single call there is `Get<IAudioService>()`. They are made when they are asked for.
class ServiceUser {
public:
    explicit ServiceUser(Container& services) : m_services(services) {}

protected:
    template <class T>
    T& Get() const {
        return m_services.Get<T>();
    }

    // Whatever the member is that this fills.
    struct Any {
        Container& services;
        template <class T>
        operator T&() const {
            return services.Get<T>();
        }
    };
    Any Get() const { return {m_services}; }

    Container& Services() const { return m_services; }

private:
    Container& m_services;
};

// Makes one T in `container`, found under its own type and under these contracts. It gets the container if its constructor
// wants one.
template <class T, class... Contracts>
void Register(Container& container) {
    auto registered = container.Single<T>([](Container& services) {
        if constexpr (std::is_constructible_v<T, Container&>) {
            return std::make_unique<T>(services);
        } else {
            return std::make_unique<T>();
        }
    });
    registered.template As<Contracts...>();
}

}
