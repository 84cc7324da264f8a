#pragma once

namespace Engine {
class Arguments;
}

namespace Game::Testers::EndToEnd {

// ./run with --cheats, --record NAME or --play [NAME]: the game with the tools of testers, or their tests. They may go from one to
// the other inside the game.
int RunForTesters(const Engine::Arguments& arguments);

}
