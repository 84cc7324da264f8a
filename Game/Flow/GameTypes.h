#pragma once

namespace Engine {
class Application;
}

namespace Game::Flow {

// Makes the components of every room known to the templates of an application: for the game, the gallery, tests and
// benchmarks alike. A room with components has a line here.
void AddGameTypes(Engine::Application& application);

}
