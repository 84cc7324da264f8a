#include "Game/Losing/LosingInstaller.h"

namespace Game::Losing {

void InstallLosing(Engine::Container&) {}

}
