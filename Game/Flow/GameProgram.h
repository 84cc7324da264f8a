#pragma once

#include <filesystem>
#include <functional>

namespace Engine {
class Arguments;
class Container;
}

namespace Game::Flow {

// Makes the project's folder the working directory, because file names in the code are relative to it.
void EnterProjectFolder();

// Runs the game, or takes pictures of it. With --level the game starts in a level with a temporary player, whose data
// is deleted at the end. `change` can add or replace services. Without `dataFolder`, the folder of --data is used, or
// the default folder.
int RunGame(const Engine::Arguments& arguments, const std::function<void(Engine::Container&)>& change = {},
            std::filesystem::path dataFolder = {});

}
