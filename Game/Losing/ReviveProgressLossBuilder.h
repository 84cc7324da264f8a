#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Player/Revive/IReviveProgressLossBuilder.h"

namespace Game::Losing {

// Lists the progress in events that the player would lose, each with its amount, for example "3/4".
class ReviveProgressLossBuilder : public Services::Revive::IReviveProgressLossBuilder, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    std::vector<Services::Windows::AreYouSureProgressLossData> Build() override;
};

}
