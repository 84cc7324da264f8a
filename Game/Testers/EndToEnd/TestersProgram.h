#pragma once

namespace Engine {
class Arguments;
}

namespace Game::Testers::EndToEnd {

// Runs the game with the testers' tools (./run --cheats), records a test (--record NAME), or plays recorded tests
// (--play [NAME]).
int RunForTesters(const Engine::Arguments& arguments);

}
