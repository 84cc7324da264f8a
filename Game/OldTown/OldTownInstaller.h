#pragma once

namespace Engine {
class Application;
class Container;
}

// The predecessor of the town in Game/Town. It is only used while its feature flag is on.
namespace Game::OldTown {

// Like InstallOldTown, but without the windows.
void InstallOldTownServices(Engine::Container& container);
void InstallOldTown(Engine::Container& container);
void AddOldTownTypes(Engine::Application& application);

}
