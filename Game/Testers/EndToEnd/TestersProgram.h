#pragma once

namespace Engine {
class Arguments;
}

namespace Game::Testers::EndToEnd {

// Runs ./run with --cheats, --record NAME or --play [NAME]: the game with the testers' tools, or their recorded tests.
// Testers can also start a recording or a test inside the game.
int RunForTesters(const Engine::Arguments& arguments);

}
