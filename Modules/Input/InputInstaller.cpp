#include "Modules/Input/InputInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Objects/WorldService.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Input/TouchService.h"
#include "Modules/Input/VibrationService.h"
#include "Platform/Device/UrlOpener.h"

namespace Velmora::Input {

using Engine::Container;

void InstallInput(Container& container) {
    Register<BlockableInput>(container);
    container.Single<TouchGestureAdapter>([](Container& c) {
        return std::make_unique<TouchGestureAdapter>(c.Get<Engine::Signal<const Engine::Drawing::WindowEvent&>>(),
                                                     c.Get<Engine::Interface>());
    });
    Register<VibrationAdapter, IVibrationService>(container);
    Register<Engine::WorldService<IVibrationService>>(container);
    Register<Engine::WorldService<Platform::UrlOpener>>(container);
}

}
