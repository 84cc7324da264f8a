#pragma once

#include <filesystem>
#include <functional>

namespace Engine {
class Arguments;
class Container;
}

namespace Game::Flow {

// Makes the folder of the program the working directory: file names in the code are relative to it.
void EnterHome();

// ./run: plays the game, or takes pictures of it. With --level the player goes straight into one, and is forgotten
// afterwards. `change` adds services, or puts them in the place of others. The player is the one in `dataFolder`, if it is
// named.
int RunGame(const Engine::Arguments& arguments, const std::function<void(Engine::Container&)>& change = {},
            std::filesystem::path dataFolder = {});

}
