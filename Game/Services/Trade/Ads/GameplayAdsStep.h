#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Modules/Ads/AdsFloorLogicConfig.h"

namespace Game::Services::Ads {

// Starts the ads service in the background.
class GameplayAdsStep : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<> InitializeAsync();

    // Returns the settings for the floor prices of ads. FloorType::Levels and FloorType::Control exist only on iOS. On
    // other platforms, they count as NoFloor.
    static Velmora::Ads::AdsFloorLogicConfig GetConfigByPlatform(const Configuration::RemoteConfiguration& configuration,
                                                                 const std::string& platform, std::string locale);

private:
    void Start();
};

}
