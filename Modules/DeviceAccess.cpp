/*
 * Connects device services to the container. Each factory takes what its service needs from the
 * container that it is given, so the platform services, the frame and the loggers must be
 * available there when the factory runs. Notifications also get a boot step, while the other two
 * services are only registered.
 */
#include "Modules/DeviceAccess.h"

#include "Modules/Boot/CallStep.h"
#include "Modules/Logging/ModuleLoggers.h"
#include "Modules/Notifications/NotificationProvider.h"
#include "Modules/StoreCountry/StoreCountryResolver.h"
#include "Modules/Watchdog/AnrWatchdog.h"

namespace Velmora {

using Engine::Container;
using Notifications::NotificationProvider;

void InstallDeviceAccess(Container& container) {
    container.Single<NotificationProvider>([](Container& c) {
        return std::make_unique<NotificationProvider>(c.Get<Platform::NotificationCenter>(),
                                                      Notifications::LocalNotificationSettings(), c.Get<Engine::Frame>(),
                                                      c.Get<Logging::LocalNotificationsLogger>());
    });
    // The step asks for the same type that is registered above and hands its own token to
    // Initialize, so cancelling the step reaches the initialization.
    Boot::AddCallStep<Boot::IPostBootStep>(container, "GameplayNotificationsStep",
                                           [](Container& c, Engine::CancellationToken token) {
                                               return c.Get<NotificationProvider>().Initialize(std::move(token));
                                           });
    container.Single<StoreCountry::StoreCountryResolver>([](Container& c) {
        return std::make_unique<StoreCountry::StoreCountryResolver>(
            c.Get<Platform::StoreCountryBridge>(), c.Get<Engine::Frame>(), c.Get<Logging::StoreCountryResolverLogger>());
    });
    // The watchdog depends on the signal for window events as well as on the frame. Its logger is
    // looked up by name, unlike those of the other services, which have their own types.
    container.Single<Watchdog::AnrWatchdog>([](Container& c) {
        return std::make_unique<Watchdog::AnrWatchdog>(c.Get<Engine::Frame>(),
                                                       c.Get<Engine::Signal<const Engine::Drawing::WindowEvent&>>(),
                                                       c.Get<Logging::LogManager>().GetLogger("ANR Watchdog"));
    });
}

}
