#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora::Input {

void InstallInput(Engine::Container& container);

}
