#pragma once

namespace Engine {
class Arguments;
}

namespace Game::Flow {

// ./run: plays the game, or takes pictures of it. With --level the player goes straight into one, and is forgotten afterwards.
int RunGame(const Engine::Arguments& arguments);

}
