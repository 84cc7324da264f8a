#pragma once

#include <string>
#include <vector>

#include "Game/Core/Collections/StableArray.h"
#include "Game/Core/Entities/TutorialStepEntity.h"
#include "Game/Core/Events/TutorialStepEvent.h"

namespace Game::Core::inline Worlds {

struct TutorialWorld {
    StableArray<TutorialStepEntity> tutorialStepEntities{16};
    std::vector<std::string> tutorialDescriptionKeys;
    TutorialStepSwapEventQueue tutorialStepSwapEventQueue;
};

}
