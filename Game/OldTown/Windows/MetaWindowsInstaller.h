#pragma once

namespace Engine {
class Application;
class Container;
}

namespace Game::OldTown {

void InstallMetaWindows(Engine::Container& container);
void AddMetaWindowsTypes(Engine::Application& application);

}
