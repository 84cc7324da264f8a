#include "Game/Services/Connections/Notifications/NotificationsInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"
#include "Game/Services/Content/Levels/LevelAvailabilityService.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"

namespace Game::Services::Notifications {

using Engine::Container;

void InstallNotifications(Container& container) {
    Register<NotificationRequests>(container);
    container.Single<LocalNotifications>([](Container& c) {
        const auto& save = c.Get<Storage::DataServiceBase<Saves::UserData>>().Data();
        return std::make_unique<LocalNotifications>(
            LocalNotifications::Sources{c.Get<Configuration::LocalNotificationsConfig>(), c.Get<Configuration::ShopConfig>(),
                                        save.shopData, c.All<INotificationsDataProvider>(),
                                        [&c] {
                                            const auto* levels = c.Try<Levels::LevelAvailabilityService>();
                                            return levels && levels->IsMaxLevelReached();
                                        }},
            ReadNotificationsContent(), c.Get<Localization::ILocalizationManager>(),
            c.Get<Velmora::Notifications::NotificationProvider>(), c.Get<NotificationRequests>(),
            c.Get<LocalNotifications::WindowEvents>(), c.Get<Engine::Frame>());
    });
}

}
