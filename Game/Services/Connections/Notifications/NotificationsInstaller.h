#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Notifications {

// A feature adds notifications by registering an INotificationsDataProvider.
void InstallNotifications(Engine::Container& container);

}
