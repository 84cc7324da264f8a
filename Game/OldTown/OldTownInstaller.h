#pragma once

namespace Engine {
class Application;
class Container;
}

// The world that players built before there was the town. It is behind a switch, and all of it is made only when that is on.
namespace Game::OldTown {

// Without its windows.
void InstallOldTownServices(Engine::Container& container);
void InstallOldTown(Engine::Container& container);
void AddOldTownTypes(Engine::Application& application);

}
