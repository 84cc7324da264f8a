#pragma once

namespace Engine {
class Application;
}

namespace Game::Flow {

// Registers the game's component types, so that templates can use them. Only the views of windows are registered
// elsewhere, by WindowsBuilder. The game, the gallery, tests and benchmarks call this.
void AddGameTypes(Engine::Application& application);

}
