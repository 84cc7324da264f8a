#include "Modules/Input/InputInstaller.h"

#include "Engine/Interface/Interface.h"
#include "Engine/Objects/Outlet.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Input/TouchService.h"
#include "Modules/Input/VibrationService.h"
#include "Platform/Device/UrlOpener.h"

namespace Velmora::Input {

using Engine::Container;
using WindowEvents = Engine::Signal<const Engine::Drawing::WindowEvent&>;

void InstallInput(Container& container) {
    container.Single<BlockableInput>([](Container& c) {
        return std::make_unique<BlockableInput>(c.Get<Engine::TouchInput>(), c.Get<Engine::Frame>(), c.Get<WindowEvents>(),
                                                c.Get<Logging::IGlobalLogger>(), c.Try<Platform::CrashReporter>());
    });
    container.Single<TouchGestureAdapter>([](Container& c) {
        return std::make_unique<TouchGestureAdapter>(c.Get<WindowEvents>(), c.Get<Engine::Interface>());
    });
    container
        .Single<VibrationAdapter>(
            [](Container& c) { return std::make_unique<VibrationAdapter>(c.Get<Platform::Haptics>()); })
        .As<IVibrationService>();
    container.Single<Engine::Outlet<IVibrationService>>([](Container& c) {
        return std::make_unique<Engine::Outlet<IVibrationService>>(c.Get<Engine::World>(), c.Get<IVibrationService>());
    });
    container.Single<Engine::Outlet<Platform::UrlOpener>>([](Container& c) {
        return std::make_unique<Engine::Outlet<Platform::UrlOpener>>(c.Get<Engine::World>(), c.Get<Platform::UrlOpener>());
    });
}

}
