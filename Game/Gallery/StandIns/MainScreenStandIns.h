#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Connections/Notifications/NotificationsInstaller.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarTabs.h"
#include "Modules/Notifications/NotificationProvider.h"

namespace Game::Gallery::inline StandIns {

inline void InstallMainScreenStandIns(Engine::Container& container) {
    Register<Platform::NotificationCenterStandIn, Platform::NotificationCenter>(container);
    container.Single<Velmora::Notifications::NotificationProvider>([](Engine::Container& c) {
        return std::make_unique<Velmora::Notifications::NotificationProvider>(
            c.Get<Platform::NotificationCenter>(), Velmora::Notifications::LocalNotificationSettings(),
            c.Get<Engine::Frame>(), c.Get<Velmora::Logging::IGlobalLogger>());
    });
    Services::Notifications::InstallNotifications(container);
    Register<Services::NavigationBar::AllTabsAvailableGate, Services::NavigationBar::INavigationBarTabGate>(container);
}

}
