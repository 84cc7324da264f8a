#include "Game/Winning/WinningInstaller.h"

namespace Game::Winning {

void InstallWinning(Engine::Container&) {}

}
