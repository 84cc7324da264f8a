#pragma once

namespace Engine {
class Application;
}

namespace Game::Flow {

// Registers the game's component types, so that templates can use them. Only the views of windows are registered
// elsewhere, by WindowsBuilder.
void AddGameTypes(Engine::Application& application);

}
