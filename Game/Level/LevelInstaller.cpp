#include "Game/Level/LevelInstaller.h"

namespace Game::Level {

void InstallLevel(Engine::Container&) {}

}
