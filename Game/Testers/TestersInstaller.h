#pragma once

namespace Engine {
class Container;
}

namespace Game::Testers {

void InstallTesters(Engine::Container& container);

}
