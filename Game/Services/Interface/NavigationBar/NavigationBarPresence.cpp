#include "Game/Services/Interface/NavigationBar/NavigationBarPresence.h"

namespace Game::Services::NavigationBar {

RECORD_MEMBERS(NavigationBarLook, "Game.Services.NavigationBar.NavigationBarLook", isShown, isInteractable, sortingOverride)

}
