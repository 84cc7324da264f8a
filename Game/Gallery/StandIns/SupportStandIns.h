#pragma once

#include "Game/Services/Connections/Device/DeviceInstaller.h"
#include "Game/Services/Foundation/Configuration/FirstRunSessionGate.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityPollingService.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityProvider.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Game/Services/Player/Support/SupportInstaller.h"
#include "Modules/Privacy/AdsIdentifier.h"
#include "Modules/User/UserService.h"
#include "Platform/Device/UrlOpener.h"

namespace Game::Gallery::inline StandIns {

inline void InstallSupportStandIns(Engine::Container& container) {
    Register<Platform::UrlOpenerStandIn, Platform::UrlOpener>(container);
    Register<Velmora::User::UserService>(container);
    Register<Velmora::Privacy::AdsIdentifierProvider, Velmora::Privacy::IAdsIdentifierProvider>(container);
    Register<Services::Configuration::FirstRunSessionGate>(container);
    Register<Services::InternetReachability::InternetReachabilityProvider,
             Services::InternetReachability::IInternetReachabilityProvider>(container);
    Register<Services::InternetReachability::InternetReachabilityPollingService>(container);
    Services::Device::InstallDevice(container);
    Services::Support::InstallSupport(container);
}

}
