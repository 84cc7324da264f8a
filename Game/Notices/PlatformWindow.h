#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Notices {

// Opens a stand-in for a window that is not part of the game, such as an ad or the payment window of a phone's store.
// It is shown above all other windows, and accepts touches even if the game has blocked them.
template <class Payload, class T>
Task<T> ShowPlatformWindow(Engine::Container& services, Payload payload, TaskSource<T> answer) {
    auto& touches = services.Get<Engine::TouchInput>();
    auto& input = services.Get<Velmora::Input::BlockableInput>();
    const Engine::DisposableAction over([&] { touches.SetBlocked(input.IsBlocked()); });
    const auto memory = services.Get<Velmora::Memory::MemoryContextRoot>().MemoryContext();
    co_await services.Get<Velmora::Windows::WindowsService>().ShowAsync(Payload::WindowId, std::move(payload), memory,
                                                                        Velmora::Windows::WindowType::Modal);
    touches.SetBlocked(false);
    co_return co_await answer.Wait();
}

}
