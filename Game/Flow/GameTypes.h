#pragma once

namespace Engine {
class Application;
}

namespace Game::Flow {

// Registers the component types of all rooms, so that templates can use them. The game, the gallery, tests and benchmarks
// call this. Each room with components has a line here.
void AddGameTypes(Engine::Application& application);

}
