#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Notifications {

// Registers the planning of notifications. Features with reminders are whatever is registered as INotificationsDataProvider.
void InstallNotifications(Engine::Container& container);

}
