#pragma once

#include "Engine/Composition/Container.h"
#include "Game/Services/Foundation/Time/InactivityService.h"

namespace Game::Gallery::inline StandIns {

inline void InstallLevelStandIns(Engine::Container& container) {
    container.Single<Services::Time::InactivityService>(
        [](Engine::Container& c) { return std::make_unique<Services::Time::InactivityService>(c.Get<Engine::Frame>()); });
}

}
