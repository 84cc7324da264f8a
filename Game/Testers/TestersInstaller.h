#pragma once

namespace Engine {
class Container;
}

namespace Game::Testers {

// Adds the testers' tools to a game: a button that leads to all cheats, and recorded tests.
void InstallTesters(Engine::Container& container);

}
