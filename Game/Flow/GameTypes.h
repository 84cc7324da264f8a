#pragma once

namespace Engine {
class Application;
}

namespace Game::Flow {

// Registers the game's component types, so that templates can use them. WindowsBuilder registers the views of windows.
// The game, the gallery, tests and benchmarks call this.
void AddGameTypes(Engine::Application& application);

}
