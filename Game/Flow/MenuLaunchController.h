#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Modules/Controllers/ControllerBase.h"
#include "Modules/Memory/MemoryContext.h"

namespace Game::Flow {

class MenuLaunchController : public Velmora::Controllers::ControllerBase<Velmora::Memory::MemoryContext>,
                             Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<Velmora::Controllers::ControllerEmptyResult> AsyncFlow(Velmora::Memory::MemoryContext memory,
                                                                        Engine::CancellationToken flowToken) override;

private:
    template <class Controller>
    Engine::Task<> RunBeside(Velmora::Memory::MemoryContext memory, Engine::CancellationToken flowToken);
};

}
