#pragma once

namespace Engine {
class Application;
}

namespace Game::Flow {

// Registers all component types, so that templates can use them. The game, the gallery, tests and benchmarks call this.
// Each directory with components has a line in GameTypes.cpp.
void AddGameTypes(Engine::Application& application);

}
