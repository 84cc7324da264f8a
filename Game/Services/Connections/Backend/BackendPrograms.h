#pragma once

namespace Engine {
class Arguments;
}

namespace Game::Services::Backend {

// Signs in as the game does and prints the player's account.
int ShowAccount(const Engine::Arguments& arguments);

// Runs the stand-in for the backend until the process is stopped.
int ServeBackend(const Engine::Arguments& arguments);

}
