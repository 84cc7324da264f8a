#pragma once

#include "Engine/Composition/Container.h"
#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Time/InactivityService.h"

namespace Game::Gallery::inline StandIns {

inline void InstallLevelStandIns(Engine::Container& container) { Register<Services::Time::InactivityService>(container); }

}
