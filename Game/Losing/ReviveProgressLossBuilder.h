#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Player/Revive/IReviveProgressLossBuilder.h"

namespace Game::Losing {

// Says of each with its number what would be lost: "3/4".
class ReviveProgressLossBuilder : public Services::Revive::IReviveProgressLossBuilder, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    std::vector<Services::Windows::AreYouSureProgressLossData> Build() override;
};

}
