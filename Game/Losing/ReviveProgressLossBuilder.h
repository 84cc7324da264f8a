#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Player/Revive/IReviveProgressLossBuilder.h"

namespace Game::Losing {

// Lists the progress in events that the player loses by giving up the level.
class ReviveProgressLossBuilder : public Services::Revive::IReviveProgressLossBuilder, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    std::vector<Services::Windows::AreYouSureProgressLossData> Build() override;
};

}
