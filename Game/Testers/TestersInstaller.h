#pragma once

namespace Engine {
class Container;
}

namespace Game::Testers {

// Gives a game the tools of testers: a button on top of it, behind which they have every cheat.
void InstallTesters(Engine::Container& container);

}
