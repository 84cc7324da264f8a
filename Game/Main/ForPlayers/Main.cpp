#include <cstdio>
#include <exception>

#include "Engine/Application/Arguments.h"
#include "Game/Flow/GameProgram.h"

// The program for players. It contains only the game, without the gallery, the servers and the test tools.
int main(int count, char** values) {
    try {
        Game::Flow::EnterProjectFolder();
        return Game::Flow::RunGame(Engine::Arguments(count, values));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
