#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Notifications {

// Registers the scheduling of notifications. Features add theirs by registering an INotificationsDataProvider.
void InstallNotifications(Engine::Container& container);

}
