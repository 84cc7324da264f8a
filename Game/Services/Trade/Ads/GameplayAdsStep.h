#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Modules/Ads/AdsFloorLogicConfig.h"

namespace Game::Services::Ads {

// Starts the advertisements. Waits up to five seconds for the backend's configuration, in the background.
class GameplayAdsStep : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<> InitializeAsync();

    // Only iOS supports all floor types. On other platforms, types before FloorType::Dynamic count as NoFloor.
    static Velmora::Ads::AdsFloorLogicConfig GetConfigByPlatform(const Configuration::RemoteConfiguration& configuration,
                                                                 const std::string& platform, std::string locale);

private:
    void Start();
};

}
