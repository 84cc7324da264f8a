#pragma once

#include <memory>
#include <type_traits>
#include <vector>

#include "Engine/Composition/Container.h"

namespace Engine {

class Clock;
class ErrorReporter;

const Clock& ClockOf(Container& services);
const ErrorReporter& ErrorReporterOf(Container& services);

template <class T>
inline constexpr bool IsListOfPointers = false;
template <class T>
inline constexpr bool IsListOfPointers<std::vector<T*>> = true;

// Converts to the service that matches the type of a member or parameter:
//
//     T&               the service; throws if there is none
//     T*               the service, or null
//     std::vector<T*>  all services registered under this contract
//
// `Clock` and `ErrorReporter` come from the container's `Frame`.
//
// An `AnyService<Owner>` is an argument for the constructor of `Owner`. It doesn't convert to `Owner` itself, because
// that would select the copy constructor. An `AnyService<>` initializes a member.
template <class Owner = void>
class AnyService {
public:
    explicit AnyService(Container& services) : m_services(services) {}

    template <class T>
        requires(!std::is_same_v<std::remove_cv_t<T>, Owner> && !IsListOfPointers<std::remove_cv_t<T>>)
    operator T&() const {
        return m_services.Get<T>();
    }
    template <class T>
    operator T*() const {
        return m_services.Try<T>();
    }
    template <class T>
    operator std::vector<T*>() const {
        return m_services.All<T>();
    }
    operator Container&() const { return m_services; }
    operator const Clock&() const { return ClockOf(m_services); }
    operator const ErrorReporter&() const { return ErrorReporterOf(m_services); }

private:
    Container& m_services;
};

// The base of classes that need many services: presenters, states, features. Each service is named once, as a member:
//
//     IAudioService& m_audio = Get();
class ServiceUser {
public:
    explicit ServiceUser(Container& services) : m_services(services) {}

protected:
    template <class T>
    T& Get() const {
        return m_services.Get<T>();
    }
    AnyService<> Get() const { return AnyService<>(m_services); }

    Container& Services() const { return m_services; }

private:
    Container& m_services;
};

// Calls the constructor of T that has the fewest parameters, and passes a service for each of them.
template <class T, class... Arguments>
std::unique_ptr<T> MakeWithServices(Container& services) {
    // No constructor fits an abstract class. The compiler then names its missing functions here.
    if constexpr (std::is_constructible_v<T, Arguments...> || std::is_abstract_v<T>) {
        return std::make_unique<T>(Arguments(services)...);
    } else if constexpr (sizeof...(Arguments) < 12) {
        return MakeWithServices<T, Arguments..., AnyService<T>>(services);
    } else {
        static_assert(!sizeof(T), "a constructor parameter is not a service: use Container::Single with a factory");
    }
}

// Returns the service as `void`, so that the compiler needs only one kind of std::shared_ptr for hundreds of services.
template <class T>
std::shared_ptr<void> ShareWithServices(Container& services) {
    return {static_cast<void*>(MakeWithServices<T>(services).release()), +[](void* made) { delete static_cast<T*>(made); }};
}

// The constructor of T gets the services that its parameters ask for:
//
//     Register<LivesClock>(container);  // LivesClock(const IServerTimeProvider& time, const Clock& clock)
template <class T, class... Contracts>
void Register(Container& container) {
    container.Add<T>(Sharing::Single, ShareWithServices<T>).template As<Contracts...>();
}

}
